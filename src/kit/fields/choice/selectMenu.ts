import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { fieldBinding } from '../binding';
import './selectMenu.css';

interface MenuSettings {
  buttonId: string;
  /** Names the list, which may cover the field's label. */
  title(): string;
  /** Returns what stands before the text of an option. */
  iconOf?(option: HTMLOptionElement): Node;
  /** Is called when the user has closed the list without a change. */
  leftAsItWas(): void;
}

/** Each function returns where the focus goes among so many entries. */
const moves: Record<string, (place: number, count: number) => number> = {
  ArrowDown: (place, count) => Math.min(place + 1, count - 1),
  ArrowUp: (place) => Math.max(place - 1, 0),
  Home: () => 0,
  End: (_place, count) => count - 1,
};

/**
 * Shows a select element as a button, and its options in a list above the page. Unlike the browser's own list,
 * this one can have icons, and stays open while the user chooses several.
 */
export class SelectMenu {
  readonly button: HTMLButtonElement;
  /** Is set while the list is open. */
  private leave?: () => void;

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
    owner.own(() => this.leave?.());
  }

  /** Shows what is chosen now. */
  refresh(): void {
    const { select, button } = this;
    const chosen = [...select.selectedOptions];
    const [placeholder] = select.options;
    const text = chosen.map((option) => option.text).join(', ');
    const [icon] = chosen.flatMap((option) => this.iconsOf(option));
    const unchosenText = select.multiple ? placeholder?.text : '';
    button.replaceChildren(
      ...(icon ? [icon] : []),
      element('span', { class: 'vq-select__text' }, text || unchosenText || ''),
    );
  }

  private open(): void {
    const { select, settings, button } = this;
    const before = [...select.selectedOptions];
    const title = settings.title();
    const options = [...select.options].filter((option) => !option.hidden);
    const list = element('ul', {
      class: 'vq-select-menu__list',
      role: 'listbox',
      'aria-label': title,
      'aria-multiselectable': String(select.multiple),
    });
    const dialog = element('dialog', { class: 'vq-select-menu', 'aria-label': title });
    list.append(...options.map((option) => this.createEntry(option, dialog)));
    dialog.append(element('h2', { class: 'vq-select-menu__title' }, title), list);
    if (select.multiple) dialog.append(createCloseButton(dialog));
    dialog.addEventListener('keydown', (event) => moveFocus(event, list));
    dialog.addEventListener('click', ({ target }) => {
      // The area around the list is a part of the dialog, too.
      if (target === dialog) dialog.close();
    });
    dialog.addEventListener('close', () => {
      dialog.remove();
      button.ariaExpanded = 'false';
      this.leave?.();
      this.leave = undefined;
      this.tell(before);
    });
    button.after(dialog);
    dialog.showModal();
    button.ariaExpanded = 'true';
    this.leave = fieldBinding().closeOnBack(`${button.id}-list`, () => dialog.close());
    const first = list.querySelector('[aria-selected="true"]') ?? list.firstElementChild;
    (first as HTMLElement | null)?.focus();
  }

  private createEntry(option: HTMLOptionElement, dialog: HTMLDialogElement): HTMLElement {
    const entry = element(
      'li',
      { role: 'option', tabindex: 0, 'aria-selected': String(option.selected) },
      ...this.iconsOf(option),
      element('span', {}, option.text),
    );
    entry.addEventListener('click', () => {
      option.selected = !this.select.multiple || !option.selected;
      entry.ariaSelected = String(option.selected);
      this.refresh();
      if (!this.select.multiple) dialog.close();
    });
    return entry;
  }

  private tell(before: HTMLOptionElement[]): void {
    const now = [...this.select.selectedOptions];
    if (this.owner.hasEnded) return;
    const isSame = now.length === before.length && now.every((one, place) => one === before[place]);
    if (isSame) this.settings.leftAsItWas();
    else this.select.dispatchEvent(new Event('change', { bubbles: true }));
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
  button.addEventListener('click', () => dialog.close());
  return button;
}

function moveFocus(event: KeyboardEvent, list: HTMLElement): void {
  // A window around the field would close as well.
  if (event.key === 'Escape') event.stopPropagation();
  const entries = [...list.children] as HTMLElement[];
  const place = entries.indexOf(event.target as HTMLElement);
  const next = moves[event.key]?.(place, entries.length);
  if (next !== undefined) entries[next]?.focus();
  else if (place >= 0 && [' ', 'Enter'].includes(event.key)) entries[place]?.click();
  else return;
  event.preventDefault();
}
