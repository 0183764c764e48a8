import { userEvent } from 'vitest/browser';

/** Operates the markup of one component type. Each function gets the field's cell. */
export interface Control {
  /** Returns the visible text. Several entries are joined by ", ". */
  shown(cell: HTMLElement): string;
  /** Replaces the current value like a user, and leaves the field. */
  enter?(cell: HTMLElement, entry: string): Promise<void>;
  /** Only needed if taps on the field's controls and a typed digit would change nothing. */
  attemptInput?(cell: HTMLElement): Promise<void>;
}

/** The controls by component type. In a binding's folder, each file exports some as `controls`. */
export type Controls = Record<string, Control>;

export function within<Found extends HTMLElement>(cell: HTMLElement, selector: string): Found {
  const found = cell.querySelector<Found>(selector);
  if (!found) throw new Error(`The field ${cell.dataset.itemId} has no ${selector}.`);
  return found;
}

/** Returns the element whose name is the item's id. */
export const named = <Found extends HTMLElement = HTMLInputElement>(cell: HTMLElement): Found =>
  within<Found>(cell, `[name="${cell.dataset.itemId}"]`);

/** For fields whose value is typed into their named control. */
export const typed: Control = {
  shown: (cell) => named(cell).value,
  async enter(cell, entry) {
    await userEvent.fill(named(cell), entry);
    named(cell).blur();
  },
};

/** For the check boxes and radio buttons of a group, whose labels match the selector. */
export function ticked(selector: string): Control {
  const boxesIn = (cell: HTMLElement) =>
    [...cell.querySelectorAll<HTMLLabelElement>(selector)].map((label) => ({
      label,
      text: label.textContent,
      input: label.control as HTMLInputElement,
    }));
  return {
    shown: (cell) =>
      boxesIn(cell)
        .flatMap(({ input, text }) => (input.checked ? text : []))
        .join(', '),
    async enter(cell, entry) {
      for (const { label, text, input } of boxesIn(cell)) {
        const isWanted = entry.split(', ').includes(text);
        const needsTap = isWanted ? !input.checked : input.checked && input.type === 'checkbox';
        if (needsTap) await userEvent.click(label);
      }
    },
    async attemptInput(cell) {
      for (const { label } of boxesIn(cell)) await userEvent.click(label, { force: true });
    },
  };
}

/** For an editor of formatted text. The second selector finds one of its buttons. */
export function edited(area: string, button: string): Control {
  const areaOf = (cell: HTMLElement) => within(cell, area);
  return {
    shown: (cell) => areaOf(cell).textContent,
    async enter(cell, entry) {
      await userEvent.fill(areaOf(cell), entry);
      areaOf(cell).blur();
    },
    async attemptInput(cell) {
      await userEvent.click(areaOf(cell), { force: true });
      await userEvent.keyboard('1');
      const tool = cell.querySelector(button);
      if (tool) await userEvent.click(tool, { force: true });
      areaOf(cell).blur();
    },
  };
}
