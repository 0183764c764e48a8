import { isForeign } from '../foreignParts';
import { goToStop, nextTabStop } from './nextTabStop';

/** The user's step from a text control, and where the browser will take it. */
interface TabStep {
  from: HTMLElement;
  isBack: boolean;
  to?: HTMLElement;
}

let step: TabStep | undefined;

const isText = (target: EventTarget | null): target is HTMLElement =>
  target instanceof HTMLElement && target.matches('input, textarea') && !isForeign(target);

document.addEventListener('keydown', ({ key, shiftKey: isBack, target: from }) => {
  const isStep = key === 'Tab' && isText(from);
  step = isStep ? { from, isBack, to: nextTabStop(from, isBack) } : undefined;
});

// A field takes its text only now, when the browser has picked the next control. If the text unlocks one before that,
// whoever types on without looking would write into the wrong field.
document.addEventListener('focusout', ({ target, relatedTarget }) => {
  const last = step;
  step = undefined;
  if (!last?.to || last.from !== target || last.to !== relatedTarget) return;
  const next = nextTabStop(last.from, last.isBack);
  if (next && next !== last.to) goToStop(next);
});
