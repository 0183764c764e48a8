import { finishTyping } from '#core/events/finishTyping';
import type { Leaving } from '#core/leaving/leaving';
import { holdForAnswer, isBeingSent } from '#core/leaving/sentParts';
import { askBeforeLoss } from '#forms/containers/cancelQuestion';
import { formsLostWith, giveUp, type StandingForm } from '#forms/submission/standingForms';
import { findOrigin } from './origin';

/**
 * Returns whether the step has to wait until the user agrees to lose what they have entered. It may lead to others, such as
 * one back in the browser, which then ask no more.
 */
export function askOnce(step: () => void, part?: Element, ownParts?: Element[]): boolean {
  const goOn = (lost: StandingForm[]) => {
    giveUp(lost);
    step();
  };
  const leavesPage = part === document.documentElement;
  return askBeforeLoss(goOn, { part, ownParts, leavesPage });
}

/** Whoever goes on to another workspace reads there what has become of a form that is being sent. */
export const isHeldBack: Leaving['isHeldBack'] = (step, part, isOwnStep) => {
  const { isUsers, leading } = findOrigin();
  if (isOwnStep ?? isUsers) {
    return (part !== undefined && holdForAnswer(part)) || askOnce(step, part);
  }
  const ownParts = isOwnStep === false ? undefined : leading;
  return ownParts !== undefined && askOnce(step, part, ownParts);
};

export const holdsEntries: Leaving['holdsEntries'] = (part) => {
  finishTyping();
  return isBeingSent(part) || formsLostWith(part).length > 0;
};
