import { isSecondTap } from '#core/events/secondTap';

/**
 * The second of two hasty taps on one element is marked as repeated, since it would open a second
 * window.
 */
type Reaction = (element: HTMLElement, event: MouseEvent, isRepeated: boolean) => void;

const reactions: [selector: string, react: Reaction][] = [];
let latestTarget: Element | null = null;

/**
 * Reacts to taps on matching elements, also on those that are added later. It runs before the
 * listeners of the elements themselves, because some screens stop the event there.
 */
export function onTap(selector: string, react: Reaction): void {
  reactions.push([selector, react]);
}

document.addEventListener(
  'click',
  (event) => {
    const target = event.target as Element;
    const earlierTarget = isSecondTap(event) ? latestTarget : null;
    latestTarget = target;
    for (const [selector, react] of reactions) {
      const element = target.closest<HTMLElement>(selector);
      if (element) react(element, event, element.contains(earlierTarget));
    }
  },
  true,
);
