import type { Feature } from '../../core/feature';
import { hasRole } from '../../core/sessions/roles';
import { marketWidgets } from './marketWidgets';
import { officerWidgets } from './officerWidgets';
import texts from './texts.json';
import { transactions } from './transactions';

/** Serves the dashboards of the administrator and of the officers. */
export const adminHome: Feature = {
  widgets: [...marketWidgets, ...officerWidgets],
  details: ({ user }) => (hasRole(user, 'admin') ? transactions : {}),
  texts,
};
