/**
 * Returns whether slides pause: while the user touches or reads them, and always for users who want
 * no motion.
 */
export function isAtRest(carousel: Element): boolean {
  // On a touch screen, the last tapped element stays hovered.
  const inUse = matchMedia('(hover: hover)').matches ? ':hover, :focus-within' : ':active';
  return carousel.matches(inUse) || matchMedia('(prefers-reduced-motion: reduce)').matches;
}
