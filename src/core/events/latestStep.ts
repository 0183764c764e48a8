/** The user's latest press, from which what happens next follows. */
export const latestStep = {
  /** True if it was a step of its own, such as a press on a link, and not a press at a form or in a window. */
  isUsers: false,
  /** True if it was on another firm's page around the app. */
  isOutside: false,
};

/** Wraps what runs when the user acts outside the page, as with a notification that they open. */
export const asUsersStep =
  <Given extends unknown[]>(run: (...given: Given) => unknown) =>
  (...given: Given): void => {
    latestStep.isUsers = true;
    run(...given);
  };
