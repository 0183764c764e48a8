import { takeStep } from '#core/leaving/leaving';
import { isUsersPress } from '../document/gestures/pressByKey';

/**
 * Runs a step that replaces what stands in a list. If the user has pressed for it, and would lose what they have entered
 * there, it waits until they agree. Code that presses goes on at once.
 */
export function replaceRows(press: Event | undefined, list: Element, step: () => void): void {
  takeStep(step, list, press !== undefined && isUsersPress(press));
}
