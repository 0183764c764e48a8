/** How a wizard's metadata restricts the order in which the user can go through its steps. */
export interface WizardWay {
  /** False if no step can be tapped at all. */
  isClickEnabled: boolean;
  backNav: boolean;
  forwardNav: boolean;
  /** "ALL", or the number of the first step that can submit, from 1. */
  enableSubmitAt?: string | number;
}

/** Says which buttons are visible. A button that is left out does not change. */
export interface WizardButtons {
  next?: boolean;
  previous?: boolean;
  submit: boolean;
}

export function buttonsAt(step: number, count: number, enableSubmitAt: unknown): WizardButtons {
  if (count === 1) return { submit: true };
  const isLast = step === count - 1;
  const canSubmit =
    String(enableSubmitAt).toUpperCase() === 'ALL' || Number(enableSubmitAt) === step + 1;
  return { next: !isLast, previous: step > 0, submit: isLast || canSubmit };
}

/**
 * Returns whether the steps before and after the current one can be tapped. Undefined means no
 * change.
 */
export function reachableSteps({ isClickEnabled, backNav, forwardNav }: WizardWay): {
  before?: boolean;
  after?: boolean;
} {
  if (!isClickEnabled) return { before: false, after: false };
  return backNav && forwardNav ? {} : { before: backNav, after: forwardNav };
}

/** Returns the progress in percent. */
export const progressAt = (step: number, count: number): number => (100 / count) * (step + 1);
