type Reaction = (element: HTMLElement, event: MouseEvent) => void;

const reactions: [selector: string, react: Reaction][] = [];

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
    for (const [selector, react] of reactions) {
      const element = (event.target as Element).closest<HTMLElement>(selector);
      if (element) react(element, event);
    }
  },
  true,
);
