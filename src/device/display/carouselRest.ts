/** Slides that take turns rest while the user is at them, and for a user who wants no motion. */
export function isAtRest(carousel: Element): boolean {
  // A touch screen keeps the last tapped element hovered.
  const inUse = matchMedia('(hover: hover)').matches ? ':hover, :focus-within' : ':active';
  return carousel.matches(inUse) || matchMedia('(prefers-reduced-motion: reduce)').matches;
}
