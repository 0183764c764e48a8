import { VGH } from '#core/registries/globalHandlers';
import { ownText } from '../common/values/ownText';
import { incidentStatuses } from './statuses';

const statusLabels = incidentStatuses.map(({ value, label }) => [value, label]);

/** Each choice begins with an entry for no value. */
const choices = (labels: Record<string, string>) =>
  Object.fromEntries(
    Object.entries({ select: 'Select', ...labels }).map(([value, label]) => [
      value,
      ownText(label),
    ]),
  );

/** The values by which users can filter the columns of the administrators' list. */
const columnFilters = () => ({
  STATUS: choices(Object.fromEntries(statusLabels)),
  OFFERING_TYPE: choices({ goods: 'Products', services: 'Services' }),
  ADMIN_SEVERITY: choices({ MILD: 'Mild', SERIOUS: 'Serious', SEVERE: 'Severe' }),
});

VGH.registerHandler('FILTER_ADMIN_INCIDENT_VIEW', columnFilters);
