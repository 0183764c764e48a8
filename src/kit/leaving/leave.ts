import { takeStep } from '#core/leaving/leaving';
import { dropSecondTap } from '../document/gestures/dropSecondTap';

/**
 * Runs a step that closes the screen or a part of it, at once or when the user agrees to that. The close button of a
 * window passes whether its click is a real one, since scripts press it, too, once they are done with a form.
 */
export function leave(step: () => void, part?: Element, isOwnStep?: boolean): void {
  const leaveNow = () => {
    step();
    // Another screen or widget shows now where the user has tapped.
    dropSecondTap();
  };
  takeStep(leaveNow, part, isOwnStep);
}
