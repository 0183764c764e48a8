import type { HelperOptions } from 'handlebars';
import { isEmpty } from '#core/values/kinds';
import { engine } from '#workspace/templates/engine';
import { decimalOf } from '../../../common/values/decimals';
import { invoiceCell } from './invoiceCell';

/** The templates of order screens call these, beside the marketplace's other helpers. */
engine.registerHelper({
  /** Draws the template's block, which contains the button. The block gets the mark as `guaranteeMark`. */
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

  firstOf: (value: unknown, otherwise: unknown) => (isEmpty(value) ? otherwise : value),

  costOf: (unitPrice: unknown, quantity: unknown): string =>
    decimalOf(unitPrice).times(decimalOf(quantity)).toFixed(),
});
