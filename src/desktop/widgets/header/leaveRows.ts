import { leave } from '#kit/layouts/leaving';
import type { MultiViewHeader } from './headerTypes';

/** Lets the user keep what they have entered into the rows of a list, which are drawn anew. */
export function leaveRows(header: MultiViewHeader, step: () => void): void {
  const list = header.getGridCmp()?.element;
  if (list) leave(step, list, true);
  else step();
}
