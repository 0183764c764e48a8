/*
 * Joins the market's widgets, texts and records into one feature, whose details are empty for
 * users without the admin role.
 */
import type { Feature } from '../../core/feature';
import { hasRole } from '../../core/sessions/roles';
import { marketWidgets } from './marketWidgets';
import texts from './texts.json';
import { transactions } from './transactions';

/** Serves the administrator's dashboard. */
export const adminHome: Feature = {
  widgets: marketWidgets,
  details: ({ user }) => (hasRole(user, 'admin') ? transactions : {}),
  texts,
};
