import { isSecondTap } from '#core/events/secondTap';

/** The second of two hasty taps on one element is repeated. It would open a second window. */
type Reaction = (element: HTMLElement, event: MouseEvent, isRepeated: boolean) => void;

const reactions: [selector: string, react: Reaction][] = [];
let latestTarget: Element | null = null;

/**
 * Reacts to taps on elements wherever they stand, now or later. It comes before the listeners of the
 * elements themselves, because screens stop taps there.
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
