import { windowOpenedFrom } from '../../responsive/windows';

const controls = 'a, button, select, input, textarea, [tabindex]';
/** The phone's keyboard would come back with these, and cover the rows. A search often goes on with another text. */
const typed = 'textarea, input:not([type="checkbox"], [type="radio"], [type="search"])';

const isSearchField = (element: HTMLElement): element is HTMLInputElement =>
  element.matches('input[type="search"]');

interface Place {
  /** The name of the control for screen readers. */
  name: string;
  /** What tells the record from others. */
  record: unknown;
  /** The position of its row on the screen. */
  index: number;
  /** A window that the control has opened gives the focus back to it. */
  opened: ReturnType<typeof windowOpenedFrom>;
}

const isShown = (element: Element): boolean => element.getClientRects().length > 0;

/** The entry of a menu is hidden after its choice, so the button of the menu stands for it. */
function nameOf(control: Element): string {
  const menu = control.closest('.dropdown:not(.dropdown-submenu)');
  const named = menu?.querySelector('.dropdown-toggle') ?? control;
  return named.ariaLabel || (named.textContent ?? '').trim();
}

function controlNamed(root: Element, name: string): HTMLElement | undefined {
  const [found, another] = [...root.querySelectorAll<HTMLElement>(controls)].filter(
    (control) => isShown(control) && !control.matches(typed) && nameOf(control) === name,
  );
  return another ? undefined : found;
}

/** A row of a table is read out with its cells. Any other one needs a name. */
function letFocusReach(row: HTMLElement): void {
  row.tabIndex = -1;
  if (row.matches('tr, [role]')) return;
  const title = row.querySelector('h1, h2, h3, h4, strong') ?? row;
  Object.assign(row, { role: 'group', ariaLabel: (title.textContent ?? '').trim() });
}

interface Rows {
  /** Selects them in the list. */
  selector: string;
  /** Returns the value that tells the record of a row from others, if there is one. */
  recordIn?(row: HTMLElement): unknown;
}

/**
 * The element with the focus goes when its list is drawn again. This gives the focus to the same control of the same
 * record, or at least to the row in its place.
 */
export class KeptFocus {
  private place?: Place;

  constructor(
    private readonly list: HTMLElement,
    private readonly rowsOf: Rows,
  ) {}

  /** Call this before a load, and before other records replace those on the screen. */
  note(): void {
    const { list } = this;
    const opened = windowOpenedFrom(list);
    const focused = opened?.opener ?? document.activeElement;
    // A menu that closes leaves the focus to the page, while the list still loads what was chosen there.
    if (!focused || focused === document.body) return;
    this.place = undefined;
    if (focused === list || !list.contains(focused)) return;
    const row = focused.closest<HTMLElement>(this.rowsOf.selector);
    const index = row ? this.rows().indexOf(row) : 0;
    this.place = { name: nameOf(focused), record: row && this.recordIn(row), index, opened };
  }

  /** Call this when no other records come. By the next time, the user may have left the list. */
  forget(): void {
    this.place = undefined;
  }

  /** Call this when the rows are there. */
  giveBack(): void {
    const { place, list } = this;
    this.place = undefined;
    const target = place && this.find(place);
    if (!target) return;
    if (place.opened) place.opened.opener = target;
    // A window around the list takes the focus when it is lost.
    else if (document.activeElement?.contains(list)) {
      target.focus({ preventScroll: true });
      if (isSearchField(target)) target.setSelectionRange(target.value.length, target.value.length);
    }
  }

  private find({ name, record, index }: Place): HTMLElement | undefined {
    const rows = this.rows();
    const same =
      (record ?? '') === '' ? undefined : rows.find((row) => this.recordIn(row) === record);
    const control = (same && controlNamed(same, name)) ?? controlNamed(this.list, name);
    if (control) return control;
    const row = same ?? rows[Math.min(index, rows.length - 1)];
    if (row && !row.hasAttribute('tabindex')) letFocusReach(row);
    return row;
  }

  private rows(): HTMLElement[] {
    return [...this.list.querySelectorAll<HTMLElement>(this.rowsOf.selector)].filter(isShown);
  }

  private recordIn(row: HTMLElement): unknown {
    return this.rowsOf.recordIn?.(row);
  }
}
