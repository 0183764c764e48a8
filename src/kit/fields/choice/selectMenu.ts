import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '../../document/element';
import { sizeWatcher } from '../../document/elements/sizeWatcher';
import { dropSecondTap } from '../../document/gestures/dropSecondTap';
import { onFirstTap } from '../../document/gestures/repeatedTap';
import { listen } from '../../document/listen';
import { fieldBinding } from '../binding';
import './selectMenu.css';

interface MenuSettings {
  buttonId: string;
  /** Names the list, which may cover the field's label. */
  title(): string;
  /** Returns what stands before the text of an option. */
  iconOf?(option: HTMLOptionElement): Node;
  /** Called when the user has closed the list without a change. */
  leftAsItWas(): void;
}

/** Each function returns where the focus goes among so many entries. */
const moves: Record<string, (index: number, count: number) => number> = {
  ArrowDown: (index, count) => Math.min(index + 1, count - 1),
  ArrowUp: (index) => Math.max(index - 1, 0),
  Home: () => 0,
  End: (_place, count) => count - 1,
};

/**
 * Shows a select element as a button, and its options in a list above the page. Unlike the browser's own list,
 * this one can have icons, and stays open while the user chooses several.
 */
export class SelectMenu {
  readonly button: HTMLButtonElement;
  /** These are set while the list is open. */
  private dialog?: HTMLDialogElement;
  private leave?: () => void;
  /** The entries of the latest list, with the options that they stand for. */
  private entries = new Map<HTMLElement, HTMLOptionElement>();
  /** What was chosen before the user changed anything in the list. */
  private before: string[] = [];
  /** A list that is hidden, with its field or below a window, would still keep the user from the page. */
  private readonly hiding: ResizeObserver;

  constructor(
    private readonly owner: Owner,
    private readonly select: HTMLSelectElement,
    private readonly settings: MenuSettings,
  ) {
    select.hidden = true;
    this.button = element('button', {
      id: settings.buttonId,
      type: 'button',
      class: 'form-control wux-textbox vq-select',
      role: 'combobox',
      'aria-haspopup': 'dialog',
      'aria-expanded': 'false',
    });
    listen(owner, this.button, 'click', () => this.open());
    this.hiding = sizeWatcher(owner, () => {
      if (this.dialog?.getClientRects().length === 0) this.finish();
    });
    owner.own(() => this.leave?.());
  }

  /** Shows what code has chosen, also in an open list. */
  refresh(): void {
    this.before = this.chosenKeys;
    this.showChosen();
  }

  private showChosen(): void {
    const { select, button, entries } = this;
    for (const [entry, option] of entries) entry.ariaSelected = String(option.selected);
    const chosen = [...select.selectedOptions];
    const [placeholder] = select.options;
    const text = chosen.map((option) => option.text).join(', ');
    const [icon] = chosen.flatMap((option) => (option.value.trim() ? this.iconsOf(option) : []));
    const unchosenText = select.multiple ? placeholder?.text : '';
    button.replaceChildren(
      ...(icon ? [icon] : []),
      element('span', { class: 'vq-select__text' }, text || unchosenText || ''),
    );
  }

  /** Closes the list when the options are replaced. What the user has tapped in it is dropped. */
  close(): void {
    const { dialog } = this;
    this.dialog = undefined;
    dialog?.close();
  }

  /** Closes the list as the user does. What is chosen by then counts. */
  finish(): void {
    this.dialog?.close();
  }

  private get chosenKeys(): string[] {
    return [...this.select.selectedOptions].map(({ value }) => value);
  }

  private open(): void {
    const { button } = this;
    this.before = this.chosenKeys;
    const dialog = this.createDialog(this.settings.title());
    dialog.addEventListener('close', () => {
      const isClosedByUser = this.dialog === dialog;
      this.dialog = undefined;
      this.hiding.unobserve(dialog);
      dialog.remove();
      button.ariaExpanded = 'false';
      this.leave?.();
      this.leave = undefined;
      if (isClosedByUser) this.tell();
    });
    this.dialog = dialog;
    button.after(dialog);
    button.ariaExpanded = 'true';
    dialog.showModal();
    this.hiding.observe(dialog);
    dropSecondTap();
    this.leave = fieldBinding().closeOnBack(`${button.id}-list`, () => dialog.close());
    const chosen = dialog.querySelector<HTMLElement>('[aria-selected="true"]');
    (chosen ?? dialog.querySelector<HTMLElement>('[role="option"]'))?.focus();
  }

  private createDialog(title: string): HTMLDialogElement {
    const { options, multiple } = this.select;
    const dialog = element('dialog', { class: 'vq-select-menu', 'aria-label': title });
    this.entries = new Map();
    const list = element(
      'ul',
      {
        class: 'vq-select-menu__list',
        role: 'listbox',
        'aria-label': title,
        'aria-multiselectable': String(multiple),
      },
      ...[...options]
        .filter(({ hidden }) => !hidden)
        .map((option) => this.createEntry(option, dialog)),
    );
    dialog.append(element('h2', { class: 'vq-select-menu__title' }, title), list);
    if (!list.hasChildNodes()) {
      const text = frameworkText('LBL_NO_RESULTS', 'No results found');
      list.replaceWith(element('p', { class: 'vq-select-menu__note' }, text));
    }
    if (multiple) dialog.append(createCloseButton(dialog));
    dialog.addEventListener('keydown', (event) => moveFocus(event, list));
    dialog.addEventListener(
      'click',
      onFirstTap(({ target }) => {
        // The area around the list is a part of the dialog, too.
        if (target === dialog) dialog.close();
        // The event "close" may come after the second tap.
        if (!dialog.open) dropSecondTap();
      }),
    );
    return dialog;
  }

  private createEntry(option: HTMLOptionElement, dialog: HTMLDialogElement): HTMLElement {
    const entry = element(
      'li',
      { role: 'option', tabindex: 0, 'aria-selected': String(option.selected) },
      ...this.iconsOf(option),
      element('span', {}, option.text),
    );
    this.entries.set(entry, option);
    entry.addEventListener(
      'click',
      onFirstTap(() => {
        option.selected = !this.select.multiple || !option.selected;
        this.showChosen();
        if (!this.select.multiple) dialog.close();
      }),
    );
    return entry;
  }

  private tell(): void {
    if (this.owner.hasEnded) return;
    const { before } = this;
    const now = this.chosenKeys;
    const isSame = now.length === before.length && now.every((key, index) => key === before[index]);
    if (!isSame) this.select.dispatchEvent(new Event('change', { bubbles: true }));
    // The user could not mend a field that has been locked meanwhile.
    else if (!this.button.disabled) this.settings.leftAsItWas();
  }

  private iconsOf(option: HTMLOptionElement): Node[] {
    const icon = this.settings.iconOf?.(option);
    return icon ? [icon] : [];
  }
}

function createCloseButton(dialog: HTMLDialogElement): HTMLElement {
  const button = element(
    'button',
    { type: 'button', class: 'btn-primary' },
    frameworkText('LBL_OK', 'OK'),
  );
  button.addEventListener(
    'click',
    onFirstTap(() => dialog.close()),
  );
  return button;
}

function moveFocus(event: KeyboardEvent, list: HTMLElement): void {
  // A window around the field would close as well.
  if (event.key === 'Escape') event.stopPropagation();
  const entries = [...list.children] as HTMLElement[];
  const index = entries.indexOf(event.target as HTMLElement);
  const next = moves[event.key]?.(index, entries.length);
  if (next !== undefined) entries[next]?.focus();
  else if (index >= 0 && [' ', 'Enter'].includes(event.key)) entries[index]?.click();
  else return;
  event.preventDefault();
}
