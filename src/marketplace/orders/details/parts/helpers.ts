import type { HelperOptions } from 'handlebars';
import { isEmpty, isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { engine } from '#workspace/templates/engine';
import { invoiceCell } from './invoiceCell';

/** The templates of order screens call these, beside the marketplace's other helpers. */
engine.registerHelper({
  /** Draws its block, which has the button, with the button's mark as `guaranteeMark`. */
  invoiceCell(
    this: object,
    order: object,
    dispatched: unknown,
    quantity: unknown,
    { fn }: HelperOptions,
  ): string {
    const cell = invoiceCell(order, dispatched, quantity);
    return cell === '--' || cell === '' ? cell : fn({ ...this, guaranteeMark: cell });
  },

  /** Ids of consignees may come with character references, but handlers and requests take them without. */
  decoded: (id: unknown) => (isString(id) ? htmlDecode(id) : id),

  firstOf: (value: unknown, otherwise: unknown) => (isEmpty(value) ? otherwise : value),
});
