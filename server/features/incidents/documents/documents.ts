/*
 * Files uploaded documents with an incident and sends them back. An upload passes the refusals
 * first, then `storeUpload` hands over its files, and those not yet filed are attached. A download
 * looks for the reference only among the documents of an incident that the user can find, so an
 * unknown incident and an unknown reference end in the same answer.
 */
import type { Context } from '../../../core/marketplace';
import { forOwnPages, forSignedOn } from '../../../core/sessions/signedOn';
import { json } from '../../../core/transport/answer';
import { objectInField } from '../../../core/transport/jsonField';
import { notFound, signOnFirst } from '../../../core/transport/page';
import type { SampleRequest } from '../../../core/transport/request';
import { fileAnswer, storeUpload } from '../../attachments/attachments';
import { refusalOf } from '../actions/request';
import { type Incident, isSettled } from '../incident';
import { actorOn, findIncidentFor } from '../state';
import { attach } from '../steps/byParties';
import { nameOf } from '../steps/step';

/** The request has the values of the form in addition to the files. */
function incidentIn({ fields }: SampleRequest, context: Context): Incident | undefined {
  const { INCIDENT_ID } = objectInField(fields, 'Form-MetaData');
  return findIncidentFor(context, INCIDENT_ID);
}

/** Returns whether the file is already there. After a lost answer the app sends an upload again. */
async function isFiled(file: File, { documents }: Incident): Promise<boolean> {
  const content = Buffer.from(await file.arrayBuffer());
  for (const { file: one } of documents) {
    // Name and content must both match, so a changed file under an old name is filed as a new
    // document.
    if (one.name === file.name && content.equals(Buffer.from(await one.arrayBuffer()))) return true;
  }
  return false;
}

const refuse = (message: string) => json({ response: { message } });

/** Adds the documents of the upload form to its incident. */
export const uploadDocuments = forOwnPages(async (request, context) => {
  const incident = incidentIn(request, context);
  // Without the second argument this also refuses the help desk, which may only answer.
  const refusal = refusalOf(context);
  if (refusal) return refuse(refusal);
  if (!incident) return refuse('There is no such incident.');
  if (isSettled(incident)) return refuse(`${nameOf(incident)} takes no more documents.`);
  // The comparison has to wait for the files' content, so the callback only collects them.
  const files: File[] = [];
  const answer = storeUpload(request, context, (file) => files.push(file));
  // The files are handled one after the other. In parallel, two equal files of one upload could
  // both pass the check before either is attached.
  for (const file of files) {
    if (!(await isFiled(file, incident))) attach(incident, file, actorOn(incident, context));
  }
  return answer;
});

export const sendDocument = forSignedOn(({ fields: { incidentId, documentRef } }, context) => {
  const incident = findIncidentFor(context, incidentId);
  const document = incident?.documents.find(({ reference }) => reference === documentRef);
  return document ? fileAnswer(document.file) : notFound();
}, signOnFirst);
