/*
 * Loads the form modules for their effects, and joins the shared fields and containers into the
 * driver for the touch suites.
 */
import '#modules/FORM_FRAMEWORK';
import '#modules/jqm_FORM_COMPONENTS';
import '#modules/FORM_CONTAINER_FRAMEWORK';
import '#modules/jqm_FORM_CONTAINER_FRAMEWORK';
import type { PanelsDriver } from '../../forms/panels/driver';
import { sharedContainers } from '../../forms/sharedContainers';
import { sharedFields } from '../../forms/sharedFields';

export const touch: PanelsDriver = {
  ...sharedFields(),
  binding: 'touch',
  containers: sharedContainers,
};
