import { $ } from '#kit/document/jquery';
import { type CellPosition, CellTable } from './cellTable';

type KeyEvent = JQuery.KeyDownEvent;
type KeyAction = (
  this: KeyNavigator,
  row: HTMLElement,
  position: CellPosition,
  event: KeyEvent,
) => void;
type Direction = 'up' | 'down';

interface KeyNavigatorOptions {
  activeClass: string;
  /** Returns whether an element keeps that class when another one becomes the active one. */
  keepsClass?(element: HTMLElement): boolean;
  /** At this event, the parent takes the focus. */
  parentFocusOn?: string;
  /** At this event, a row becomes the active one. */
  activateOn?: string;
  /** After the last row, continues with the first one, and the reverse. */
  cycle?: boolean;
  /** Receives the keys, in place of the element around the rows. */
  parent?: HTMLElement;
  removeOutline?: boolean;
  /** With false, elements of the same kind that were added beside the first ones count, too. */
  useCache?: boolean;
  /** Only this element around the active one scrolls to it. Without it, the whole page does. */
  scrollElementClass?: string;
  tabindex?: number;
  /** Maps the name or the code of a key to its action. */
  keys?: Record<string, Direction | KeyAction>;
  /** Runs after an arrow key is released. */
  onAfterActive?(event: JQuery.KeyUpEvent, navigator: KeyNavigator): void;
  /** Runs when there is no row to move to. */
  onMoveEmptyCell?(navigator: KeyNavigator): void;
  onSpaceAction?(row: HTMLElement): void;
}

declare global {
  interface JQuery {
    /** Lets the user move through the elements with the arrow keys. */
    keynavigator(
      options: KeyNavigatorOptions,
      owner?: unknown,
    ): this & { keynavigator: KeyNavigator };
  }
}

const name = 'keynavigator';
const standardKeys: KeyNavigatorOptions['keys'] = {
  ArrowUp: 'up',
  ArrowDown: 'down',
  ' '(row) {
    this.options.onSpaceAction?.(row);
  },
};

/** Fields handle the keys themselves. */
const isField = (target: Element): boolean =>
  target.matches('input, select, textarea, [contenteditable="true"]');

/** The space key presses a button in a row. */
const isPress = ({ key, target }: KeyEvent): boolean => key === ' ' && target.matches('button');

export class KeyNavigator {
  readonly options: KeyNavigatorOptions & { keys: NonNullable<KeyNavigatorOptions['keys']> };
  readonly $parent: JQuery;
  currentElement?: HTMLElement;
  /** The direction in which the last move found no row. */
  type?: Direction;

  constructor(
    public $nodes: JQuery,
    options: KeyNavigatorOptions,
    readonly scope?: unknown,
  ) {
    this.options = { ...options, keys: { ...standardKeys, ...options.keys } };
    const { parent, removeOutline, tabindex = -1 } = this.options;
    this.$parent = parent ? $(parent) : $nodes.parent();
    if (removeOutline) this.$parent.css('outline', 'none');
    if (!this.$parent.is('[tabindex]')) this.$parent.attr('tabindex', tabindex);
    this.reBuild();
  }

  /** Takes the place of earlier listeners, which the element may still have. */
  reBuild(): void {
    const { parentFocusOn, activateOn } = this.options;
    this.findNodes();
    this.$parent
      .off(`.${name}`)
      .on(`keydown.${name}`, (event) => this.handleKeyDown(event))
      .on(`keyup.${name}`, (event) => this.handleKeyUp(event));
    if (parentFocusOn) {
      this.$parent.on(`${parentFocusOn}.${name}`, ({ currentTarget }) => {
        const { activeElement: focused } = document;
        // A field in which the user types keeps the focus, wherever it is on the page.
        if (focused && (isField(focused) || currentTarget.contains(focused))) return;
        currentTarget.focus({ preventScroll: true });
      });
    }
    if (activateOn) {
      this.$parent.on(`${activateOn}.${name}`, ({ target }) => {
        const row = this.$nodes.toArray().find((one) => one.contains(target));
        if (row) this.setActive(row);
      });
    }
  }

  handleKeyDown(event: KeyEvent): void {
    const { keys } = this.options;
    const action = keys[event.key] ?? keys[event.which];
    if (!action || isField(event.target) || isPress(event)) return;
    event.preventDefault();
    this.findNodes();
    const rows = this.$nodes.toArray();
    const active = this.activeIn(rows);
    if (!active) return;
    // Rows may be added, removed or hidden between two keys, so they are measured at each one.
    const position = new CellTable(rows).findPosition(active);
    if (action === 'up' || action === 'down') this[action](active, position);
    else action.call(this, active, position, event);
  }

  up(active: HTMLElement, position: CellPosition): void {
    this.move(active, position, 'up');
  }

  down(active: HTMLElement, position: CellPosition): void {
    this.move(active, position, 'down');
  }

  setActive(element: HTMLElement): void {
    const { activeClass, keepsClass } = this.options;
    for (const one of this.$nodes) if (!keepsClass?.(one)) one.classList.remove(activeClass);
    element.classList.add(activeClass);
    this.currentElement?.removeAttribute('aria-current');
    element.setAttribute('aria-current', 'true');
    this.currentElement = element;
  }

  private move(
    active: HTMLElement,
    { column, rowIndex }: CellPosition,
    direction: Direction,
  ): void {
    const { cycle, onMoveEmptyCell } = this.options;
    $(active).trigger(direction, [active]);
    const step = direction === 'down' ? 1 : -1;
    const target = column[rowIndex + step] ?? (cycle ? column.at(step > 0 ? 0 : -1) : undefined);
    if (!target) {
      this.type = direction;
      onMoveEmptyCell?.(this);
      return;
    }
    this.setActive(target);
    this.scrollTo(target);
  }

  private scrollTo(element: HTMLElement): void {
    const { scrollElementClass } = this.options;
    const frame = scrollElementClass && element.closest(scrollElementClass);
    if (!frame) {
      element.scrollIntoView({ block: 'nearest' });
      return;
    }
    const { top, bottom } = element.getBoundingClientRect();
    const shown = frame.getBoundingClientRect();
    frame.scrollTop += Math.max(bottom - shown.bottom, 0) - Math.max(shown.top - top, 0);
  }

  private findNodes(): void {
    const [first] = this.$nodes;
    if (this.options.useCache === false && first) {
      this.$nodes = this.$nodes.parent().children(first.tagName) as JQuery;
    }
  }

  /** Selected rows may have the class, too, and other code may have moved it to another row. */
  private activeIn(rows: HTMLElement[]): HTMLElement | undefined {
    const { currentElement } = this;
    const marked = rows.filter(({ classList }) => classList.contains(this.options.activeClass));
    return marked.find((row) => row === currentElement) ?? marked[0] ?? rows[0];
  }

  private handleKeyUp(event: JQuery.KeyUpEvent): void {
    if (!['ArrowUp', 'ArrowDown'].includes(event.key) || isField(event.target)) return;
    this.options.onAfterActive?.(event, this);
  }
}

$.fn.keynavigator = function (options, owner) {
  return Object.assign(this, { keynavigator: new KeyNavigator(this, options, owner) });
};
