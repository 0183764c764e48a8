import type { Owner } from '#core/components/lifetime';
import { isBeingSent } from '#core/server/sentParts';
import type { EntryPlace } from './entries';
import { formFrameOf, senderOf, widgetPopupOf, windowOf } from './formParts';
import { controlAt } from './markup/controls';

/** What the user can do with a record, in a menu that may stand outside of its row. */
const recordMenu = '[data-context="submenu"]';

/** Follows where the user presses, and so knows which entries of a place business code sends after that. */
export class PressedPart {
  /** The row in which the user has pressed something since their last entry. */
  private row: unknown;
  /** The press is being handled. A field may only lose the focus, and so bring its entry, by now. */
  private isUnderWay = false;
  /** The press was in a widget or form that has opened over the place, and sends only what stands there. */
  private isInPopup = false;
  /** The press was on none of the fields, and sends their entries only if business code reads them. */
  private hasToRead = false;

  constructor(
    owner: Owner,
    private readonly place: Pick<EntryPlace, 'area' | 'fields' | 'rowAt' | 'isRead'>,
    private readonly onPress: () => void,
  ) {
    /** The last press outside of a menu, which has opened the menu that is open now. */
    let opener: Element | undefined;
    const follow = ({ target, type }: Event) => {
      const pressed = target as Element;
      if (!opener || !controlAt(pressed, recordMenu)) opener = pressed;
      if (type === 'click') this.follow(opener);
    };
    const presses = ['longpress', 'click'];
    for (const press of presses) document.addEventListener(press, follow, true);
    owner.own(() => {
      for (const press of presses) document.removeEventListener(press, follow, true);
    });
  }

  /** Returns whether business code that follows the press sends the entries of a row. */
  sends(row: unknown): boolean {
    if (this.isInPopup) return false;
    if (this.row !== undefined) return this.row === row;
    return !this.hasToRead || this.place.isRead?.(row) !== false;
  }

  /** Business code may send an entry at once, wherever the user has pressed before. */
  forgetRow(): void {
    if (this.isUnderWay) return;
    this.row = undefined;
    this.hasToRead = false;
  }

  /**
   * The place may stand in a form or window whose buttons send all of it. The answer to a question belongs to the row that
   * has asked it.
   */
  private follow(target: Element): void {
    const { area, fields, rowAt } = this.place;
    const popup = widgetPopupOf(target) ?? formFrameOf(target);
    const sender = senderOf(target) ?? windowOf(target);
    const isAtPlace = sender?.contains(area) === true;
    if (popup || isAtPlace) this.isInPopup = popup?.contains(area) === false;
    if (!isAtPlace || isBeingSent(area)) return;
    this.row = rowAt?.(target);
    this.hasToRead = !area.contains(target) || !controlAt(target, fields);
    this.isUnderWay = true;
    setTimeout(() => {
      this.isUnderWay = false;
    });
    this.onPress();
  }
}
