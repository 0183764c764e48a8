/**
 * Returns whether the step has to wait until the user agrees to lose what they have entered. With a part of the page,
 * only the forms in there would be lost, and the step does nothing while one of them is being sent. A step to another
 * workspace has no part, and one that leaves the page names the document's element. Without `isOwnStep`, the last press
 * tells whether the step is the user's own.
 */
type Guard = (step: () => void, part?: Element, isOwnStep?: boolean) => boolean;

let guard: Guard | undefined;
let afterStep = (): void => {};

/**
 * The code of forms calls this when it loads. Before, there is nothing to lose. Returns a function that brings the former
 * guard back.
 */
export function guardSteps(given: Guard): () => void {
  const former = guard;
  guard = given;
  return () => {
    guard = former;
  };
}

/** Tells whether a part of the page has to stay when code would draw something in its place. */
export let holdsEntries = (_part: Element): boolean => false;

/** The code of forms calls this, too. */
export function findEntries(given: typeof holdsEntries): void {
  holdsEntries = given;
}

/** Has a function run after each step. */
export function followSteps(given: () => void): void {
  afterStep = given;
}

/** If this returns true, the step must not go on. It runs later, if the user agrees to that. */
export const isHeldBack: Guard = (...step) => guard?.(...step) === true;

/** Runs a step at once, or when the user agrees to that. */
export function takeStep(...[step, ...place]: Parameters<Guard>): void {
  if (!isHeldBack(step, ...place)) step();
}

/**
 * Runs a step that closes the screen or a part of it, at once or when the user agrees to that. The close button of a
 * window passes whether its click is a real one, since scripts press it, too, once they are done with a form.
 */
export function leave(step: () => void, part?: Element, isOwnStep?: boolean): void {
  const leaveNow = () => {
    step();
    afterStep();
  };
  takeStep(leaveNow, part, isOwnStep);
}
