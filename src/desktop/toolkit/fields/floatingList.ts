import { Lifetime } from '#core/components/lifetime';
import { float } from '#kit/document/floating';
import { placeBeside } from '#kit/responsive/placing';
import type { ListView } from '../lists/listView';
import { closeWhenLeft } from '../menu/closeOutside';
import type { Field } from './field';
import './floatingList.css';

/** Shows a list under the field that owns it. The focus stays in the field, which steers the list. */
export class FloatingList {
  private opening?: Lifetime;

  constructor(
    private readonly field: Field,
    readonly list: ListView,
  ) {
    list.addClass('vq-floating-list');
    list.render(field.element);
    list.element.remove();
    field.listen(list.element, 'mousedown', (event) => event.preventDefault());
    field.own(() => list.destroy());
  }

  get isOpen(): boolean {
    return this.opening !== undefined;
  }

  /** The callback runs on a press outside and on Escape. */
  open(close: () => void): void {
    const { element, input } = this.field;
    const box = this.list.element;
    const settle = () => void placeBeside(element, box, 'bottom-start', 2);
    this.opening = new Lifetime();
    this.opening.own(float(box, element));
    this.opening.own(closeWhenLeft({ element: box, anchor: element, close, settle }));
    element.classList.add('vq-expanded');
    input.ariaExpanded = 'true';
    input.setAttribute('aria-controls', box.id);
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

  /** Returns the place of the marked entry, or -1. */
  get marked(): number {
    return this.list.getSelectedIndexes()[0] ?? -1;
  }
}
