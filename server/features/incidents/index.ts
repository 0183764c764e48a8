/*
 * Joins the actions and routes around incidents into one feature. The maps are spread into a
 * single object, so their keys must differ: a later map would silently replace an equal key of an
 * earlier one.
 */
import type { Feature } from '../../core/feature';
import { hasRole } from '../../core/sessions/roles';
import { lookUps } from './actions/lookUps';
import { reading } from './actions/reading';
import { settling } from './actions/settling';
import { sendDocument, uploadDocuments } from './documents/documents';
import { printRoutes } from './print';
import { raising } from './raising/raise';
import { standingOf } from './standing';

/** Stores the incidents, and serves the steps that raise, answer and settle them. */
export const incidents: Feature = {
  // For other roles the key `userDetails` is absent, not empty.
  details: (context) =>
    hasRole(context.user, 'seller') ? { userDetails: standingOf(context) } : {},
  actions: { ...reading, ...lookUps, ...raising, ...settling },
  routes: {
    ...printRoutes,
    '/fulfilment/pfus?Form-Id=ATT_UPLOAD_FORM': uploadDocuments,
    '/fulfilment/fds?documentRef': sendDocument,
  },
};
