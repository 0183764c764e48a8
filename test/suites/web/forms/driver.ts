/*
 * Builds the driver for the web form suites from the shared fields and containers, and adds the
 * points where this binding differs.
 */
import '#modules/FORM_FRAMEWORK';
import '#modules/FORM_CONTAINER_FRAMEWORK';
import '#modules/jqui_FORM_COMPONENTS';
import { type Control, named } from '../../forms/fields/control';
import type { PanelsDriver } from '../../forms/panels/driver';
import { sharedContainers } from '../../forms/sharedContainers';
import { sharedFields } from '../../forms/sharedFields';

/**
 * This control is read by its value, not by its text content.
 */
const readOnlyArea: Control = { shown: (cell) => named(cell).value };

const shared = sharedFields({ 'wux-statictextarea': readOnlyArea });

/**
 * The lacks and samples are spread once more, as a new object alone would replace all the shared
 * ones.
 */
export const web: PanelsDriver = {
  ...shared,
  binding: 'web',
  containers: sharedContainers,
  // A label shows its caption, whatever the model holds.
  lacks: { ...shared.lacks, LABEL: ['value'] },
  hidesStored: ['PASSWORD'],
  samples: {
    ...shared.samples,
    // Only the input field shows the currency.
    AMOUNT: [
      { stored: '1234.5', shown: '1,234.50 INR', viewed: '1,234.50', entered: '1234.5' },
      { stored: '20', shown: '20.00 INR', viewed: '20.00', entered: '20' },
    ],
  },
};
