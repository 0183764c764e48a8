/*
 * Registers the marketplace's template helpers with the template engine in one call when the
 * module loads. Block helpers go in as they are, while helpers that return a value pass through
 * valueHelpers first. All groups are spread into one object, so a later helper would replace an
 * earlier one of the same name. The bare import of screenHelpers counts for its side effect: it
 * hands the engine a loader for further helpers.
 */
import type { HelperOptions } from 'handlebars';
import { condition } from '#kit/templateHelpers/conditions';
import { templateText } from '#kit/templateHelpers/templateText';
import { valueHelpers } from '#kit/templateHelpers/valueHelpers';
import { engine } from '#workspace/templates/engine';
import { showEventMessage } from './activities';
import { dateValues } from './dates';
import { durationValues } from './durations';
import { expressionBlocks, expressionValues } from './expressions';
import { incidentBlocks, incidentValues } from './incidents';
import { moneyValues } from './money';
import { ifCond } from './operators';
import { orderBlocks, orderValues } from './orders';
import { ratingValues } from './ratings';
import './screenHelpers';
import { shipmentBlocks, shipmentValues } from './shipments';
import { textBlocks, textValues } from './texts';

/** The marketplace's templates call these, beside the helpers of all bindings. */
engine.registerHelper({
  ...expressionBlocks,
  ...incidentBlocks,
  ...orderBlocks,
  ...shipmentBlocks,
  ...textBlocks,
  ...valueHelpers({
    ...dateValues,
    ...durationValues,
    ...expressionValues,
    ...incidentValues,
    ...moneyValues,
    ...orderValues,
    ...ratingValues,
    ...shipmentValues,
    ...textValues,
  }),
  ifCond: condition(ifCond),
  showEventMessage,
  /** Passes these values to the block inside, since each screen names its values differently. */
  withValues(this: object, { fn, hash }: HelperOptions): string {
    // Values named in the call win over fields of the same name in the context, which itself stays
    // unchanged since both are copied into a new object.
    return fn({ ...this, ...hash });
  },
  getBundleValue: (bundleKey: string, key: string, options: HelperOptions) =>
    templateText(bundleKey, key, '', options),
});
