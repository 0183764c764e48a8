import '#modules/FORM_FRAMEWORK';
import '#modules/jqm_FORM_COMPONENTS';
import type { FieldsDriver } from '../../forms/fields/driver';
import { sharedFields } from '../../forms/sharedFields';
import { touchContainers } from './containers';

export const touch: FieldsDriver = {
  ...sharedFields(),
  binding: 'touch',
  containers: touchContainers,
};
