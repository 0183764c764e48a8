/*
 * Locks the forms that a request concerns, and returns a function that the caller has to run with
 * the answer to unlock them and pass the answer on.
 */
import type { Leaving } from '#core/leaving/leaving';
import { noteSending } from '#core/leaving/sentParts';
import { closeQuestion } from '#forms/containers/cancelQuestion';
import { lockForm } from '#forms/containers/lockForm';
import { type StandingForm, standingForms, viewOf } from '#forms/submission/standingForms';
import { findOrigin } from './origin';
import { tellsOfChange } from './takenChange';

const formsIn = (parts: Element[]): StandingForm[] =>
  standingForms().filter((form) => parts.some((part) => part.contains(viewOf(form))));

/** Without the load mask, the user goes on working while the request runs. */
export const beginRequest: Leaving['beginRequest'] = ({ isChange, sentForms, syncMode }) => {
  // Only an explicit false skips all this; a missing mode goes on.
  if (syncMode === false) return () => {};
  const named = sentForms as StandingForm[] | undefined;
  // Without named forms, the pressed parts decide which ones are concerned.
  const parts = named?.map(viewOf).filter((view) => view !== null) ?? findOrigin().pressed;
  const forms = named ?? formsIn(parts);
  // A request that isn't declared a change may still prove to be one by its answer, so forms that
  // may save are remembered.
  const saved = isChange ? forms : forms.filter((form) => form.maySave?.());
  const releases = isChange || named ? forms.map(lockForm) : [];
  if (isChange && parts.length > 0) {
    closeQuestion(forms);
    releases.push(noteSending(parts));
  }
  return (answer) => {
    for (const release of releases) release();
    if (isChange || tellsOfChange(answer)) for (const form of saved) form.handleAnswer?.(answer);
  };
};
