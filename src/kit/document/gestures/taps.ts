import { clickBefore } from '#core/events/presses';
import { isSecondTap } from '#core/events/secondTap';
import { controlAt } from '../markup/controls';
import { takesEveryTap } from './repeatedTap';

type Reaction = (element: HTMLElement, event: MouseEvent) => void;

/** The second of two hasty taps on one element is marked as repeated. */
type Observation = (element: HTMLElement, event: MouseEvent, isRepeated: boolean) => void;

type Finder = (target: Element) => HTMLElement | null;

const reactions: [find: Finder, react: Observation][] = [];

/**
 * Reacts to taps on matching controls, also on those that are added later. It runs before the
 * listeners of the elements themselves, because some screens stop the event there. The second tap of a hasty user
 * reaches only reactions that are marked with `everyTap`.
 */
export function onTap(selector: string, react: Reaction): void {
  const reactOnce: Observation = (element, event, isRepeated) => {
    if (isRepeated && !takesEveryTap(react)) event.preventDefault();
    else react(element, event);
  };
  reactions.push([(target) => controlAt(target, selector), reactOnce]);
}

/** Tells of all taps on elements, also on those in a text from outside, such as links. */
export function onTapAnywhere(selector: string, react: Observation): void {
  reactions.push([(target) => target.closest<HTMLElement>(selector), react]);
}

document.addEventListener(
  'click',
  (event) => {
    const target = event.target as Element;
    const earlierTarget = isSecondTap(event) ? (clickBefore?.target as Element) : null;
    for (const [find, react] of reactions) {
      const element = find(target);
      if (element) react(element, event, element.contains(earlierTarget));
    }
  },
  true,
);
