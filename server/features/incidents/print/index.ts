/*
 * Answers a request for the printable page of an incident: it looks the incident up for the
 * signed-on user by the given id and renders it for that user's role, while a second route
 * redirects to the logo.
 */
import { forSignedOn } from '../../../core/sessions/signedOn';
import { htmlType, redirect } from '../../../core/transport/answer';
import { notFound, signOnFirst } from '../../../core/transport/page';
import { findIncidentFor, roleOf } from '../state';
import { incidentPrint } from './incidentPrint';

/** Serves the page that the app prints. */
export const printRoutes = {
  '/fulfilment/print.jsp': forSignedOn(({ fields }, context) => {
    const incident = findIncidentFor(context, fields.incidentId);
    if (!incident) return notFound();
    return { type: htmlType, body: incidentPrint(incident, roleOf(context)) };
  }, signOnFirst),
  '/fulfilment/images/zav-logo.svg': () => redirect('/pictures/logo.svg'),
};
