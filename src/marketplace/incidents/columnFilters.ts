import { VGH } from '#core/registries/globalHandlers';
import { incidentStatuses } from './statuses';

const statusLabels = incidentStatuses.map(({ value, label }) => [value, label]);

/** Each choice begins with an entry for no value. */
const choices = (labels: object) => ({ select: 'Select', ...labels });

/** The values by which users can filter the columns of the administrators' list. */
const columnFilters = {
  STATUS: choices(Object.fromEntries(statusLabels)),
  OFFERING_TYPE: choices({ goods: 'Products', services: 'Services' }),
  ADMIN_SEVERITY: choices({ MILD: 'Mild', SERIOUS: 'Serious', SEVERE: 'Severe' }),
};

VGH.registerHandler('FILTER_ADMIN_INCIDENT_VIEW', () => columnFilters);
