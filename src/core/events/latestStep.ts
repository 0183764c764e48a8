/**
 * Tells whether what happens next follows a step of the user's own, such as a press on a link, and not a press at a form
 * or in a window.
 */
export const latestStep = { isUsers: false };

/** Wraps what runs when the user acts outside the page, as with a notification that they open. */
export const asUsersStep =
  <Given extends unknown[]>(run: (...given: Given) => unknown) =>
  (...given: Given): void => {
    latestStep.isUsers = true;
    run(...given);
  };
