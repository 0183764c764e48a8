import { isSecondTap } from '#core/events/secondTap';
import { controlAt } from '../markup/controls';

/**
 * The second of two hasty taps on one element is marked as repeated, since it would open a second
 * window.
 */
type Reaction = (element: HTMLElement, event: MouseEvent, isRepeated: boolean) => void;

type Finder = (target: Element) => HTMLElement | null;

const reactions: [find: Finder, react: Reaction][] = [];
let latestTarget: Element | null = null;

/**
 * Reacts to taps on matching controls, also on those that are added later. It runs before the
 * listeners of the elements themselves, because some screens stop the event there.
 */
export function onTap(selector: string, react: Reaction): void {
  reactions.push([(target) => controlAt(target, selector), react]);
}

/** Does the same for elements that may also stand in a text from outside, such as links. */
export function onTapAnywhere(selector: string, react: Reaction): void {
  reactions.push([(target) => target.closest<HTMLElement>(selector), react]);
}

document.addEventListener(
  'click',
  (event) => {
    const target = event.target as Element;
    const earlierTarget = isSecondTap(event) ? latestTarget : null;
    latestTarget = target;
    for (const [find, react] of reactions) {
      const element = find(target);
      if (element) react(element, event, element.contains(earlierTarget));
    }
  },
  true,
);
