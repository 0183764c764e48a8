/*
 * Keeps the order of the choices in the page itself: the tags are the list, and `keys` reads it
 * from them. The field calls `show` to draw its stored value. In the other direction, a removed or
 * moved tag changes the page first, and then `keys` goes to the field's `updateValue`.
 */
import { frameworkText } from '#core/texts/frameworkText';
import './tagList.css';
import { LOGGER } from '#core/log/logger';
import { id } from '#core/values/ids';
import type { Option } from '#forms/values/options/optionList';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import type { FormElements } from '../base/formElements';

/**
 * This class on the list stops dragging as well, because the `fixed` selector below names it.
 */
const fixedClass = 'vq-itemselector__tags--fixed';

/** Shows an item selector's choices as tags, which the user removes and drags into a new order. */
export class TagList {
  private readonly list: HTMLElement;

  constructor(private readonly field: FormElements) {
    this.list = field.cell.querySelector('.vq-itemselector__tags') as HTMLElement;
    listen(field.drawing, this.list, 'click', '.vq-badge__action', (event) => {
      event.preventDefault();
      if (!field.takesInput()) return;
      // The tag must go before `keys` runs, or the removed key would be stored again.
      event.currentTarget.parentElement.remove();
      dropSecondTap();
      field.updateValue(this.keys());
    });
    this.allowDragging();
  }

  keys(): string[] {
    const links = this.list.querySelectorAll<HTMLElement>('.vq-badge__txt');
    return [...links].map(({ dataset }) => dataset.itemId ?? '');
  }

  show(options: Option[]): void {
    // Without this, each new value would add its tags behind the old ones.
    this.list.replaceChildren();
    for (const option of options) this.add(option);
  }

  /**
   * Adding only draws. The caller has to store the new keys, and has to rule out duplicates.
   */
  add({ rawKey, rawValue }: Option): void {
    const label = $('<a class="vq-badge__txt">').attr('data-item-id', rawKey);
    const remover = $('<a href="#" class="vq-badge__action flaticon-close" role="button">x</a>');
    remover.attr('aria-label', `${frameworkText('LBL_REMOVE', 'Remove')} ${rawValue}`);
    $('<div class="vq-badge__each vq-badge__each-tm vq-itembadge">')
      .attr('id', this.field.pageIds.of(rawKey))
      .addClass(`drag_${rawKey}`)
      .append(label.append($('<b>').text(rawValue)), remover)
      .appendTo(this.list);
  }

  /**
   * Must run again when the field's state changes, since dragging looks at the class and not at
   * the field.
   */
  showState(): void {
    this.list.classList.toggle(fixedClass, !this.field.takesInput());
  }

  /** Only a form with such a field loads the library. Without it the tags keep their order. */
  private allowDragging(): void {
    const { field, list } = this;
    // The field may be drawn anew or closed during loading, so `whileAlive` guards the callback.
    import('#kit/document/gestures/dragLists').then(
      field.drawing.whileAlive(({ dragLists }) =>
        dragLists([list], {
          group: id(),
          fixed: `.vq-badge__action, .${fixedClass} > *`,
          // A tag dropped where it was changes no order, so nothing is stored.
          onEnd: (_tag, isMoved) => isMoved && field.updateValue(this.keys()),
        }),
      ),
      (error) => LOGGER.error('The library for dragging could not be loaded.', error),
    );
  }
}
