import { Lifetime } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { float } from '#kit/document/elements/floating';
import { placeBeside } from '#kit/responsive/placing';
import { setText } from '../base/setContent';
import type { ListView } from '../lists/listView';
import { closeWhenLeft } from '../menu/closeOutside';
import { createEdgeHandle, followEdge } from '../splitting/followEdge';
import '../splitting/splitting.css';
import type { Field } from './field';
import './floatingList.css';

interface ListFrame {
  /** Stays in sight above the entries, and names the list. */
  title?: string;
  /** An element that stays in sight below the entries. */
  footer?: HTMLElement;
  isResizable?: boolean;
  className?: string;
  width?: number;
  /** The list is at least as wide as this and its field. */
  minWidth?: number;
}

/** Shows a list under the field that owns it. The focus stays in the field, whose keys work on the list. */
export class FloatingList {
  private opening?: Lifetime;
  private readonly box = document.createElement('div');

  constructor(
    private readonly field: Field,
    readonly list: ListView,
    { title, footer, isResizable = false, className = '', width, minWidth = 0 }: ListFrame = {},
  ) {
    const { box } = this;
    box.className = `vq-floating-list ${className}`.trim();
    if (width) Object.assign(box.style, { width: `${width}px`, minWidth: '0' });
    else if (minWidth) box.style.minWidth = `max(anchor-size(width), ${minWidth}px)`;
    field.element.append(box);
    list.render(box);
    if (title) this.addTitle(title);
    box.append(footer ?? '');
    if (isResizable) this.addCorner();
    box.remove();
    field.listen(box, 'mousedown', (event) => event.preventDefault());
    field.own(() => list.destroy());
  }

  get isOpen(): boolean {
    return this.opening !== undefined;
  }

  /** Opens the list. The callback runs after a press outside and on Escape. */
  open(close: () => void): void {
    const { box } = this;
    const { element, input } = this.field;
    const settle = () => this.settle();
    this.opening = new Lifetime();
    this.opening.own(float(box, element));
    this.opening.own(closeWhenLeft({ element: box, anchor: element, close, settle }));
    element.classList.add('vq-expanded');
    input.ariaExpanded = 'true';
    input.setAttribute('aria-controls', this.list.id);
    settle();
  }

  close(): void {
    const { element, input } = this.field;
    this.opening?.end();
    this.opening = undefined;
    element.classList.remove('vq-expanded');
    input.ariaExpanded = 'false';
    input.removeAttribute('aria-activedescendant');
  }

  /** Marks an entry, and brings it into sight. */
  mark(position: number): void {
    const { list, field } = this;
    const row = list.store.getAt(position);
    const entry = list.getNode(position);
    if (!row || !entry) return;
    list.select(row, false, true);
    list.scrollToCurrent();
    field.input.setAttribute('aria-activedescendant', entry.id);
  }

  /** Returns the index of the marked entry, or -1. */
  get marked(): number {
    return this.list.getSelectedIndexes()[0] ?? -1;
  }

  /** Places the list beside its field. It may need another place when it has other entries. */
  settle(): void {
    void placeBeside(this.field.element, this.box, 'bottom-start', 2);
  }

  private addTitle(title: string): void {
    const head = document.createElement('div');
    head.className = 'vq-list-title';
    setText(head, title);
    this.box.prepend(head);
    this.list.element.ariaLabel = title;
  }

  /** Adds the corner by which the user changes the size of the list. */
  private addCorner(): void {
    const { box, field } = this;
    const handle = createEdgeHandle('corner', 'vq-resizer', frameworkText('LBL_RESIZE', 'Resize'));
    // The focus stays in the field.
    handle.tabIndex = -1;
    box.append(handle);
    let first = { width: 0, height: 0 };
    const resize = (width: number, height: number) => {
      Object.assign(box.style, { width: `${width}px`, height: `${height}px` });
      this.settle();
    };
    followEdge(field, handle, 'corner', {
      start: () => {
        first = { width: box.offsetWidth, height: box.offsetHeight };
        box.classList.add('vq-resized');
      },
      grow: (width, height) => resize(first.width + width, first.height + height),
      end: () => {},
      cancel: () => resize(first.width, first.height),
    });
  }
}
