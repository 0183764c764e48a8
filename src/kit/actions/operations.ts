import { LOGGER } from '#core/log/logger';
import { onTap } from '../document/gestures/taps';

type Operation = (argument: string) => void;

const operations: Record<string, Operation> = Object.create(null);

/** Templates hold no script: a control names its operation in `data-zav-do`, the argument in `data-zav-arg`. */
export function addOperations(more: Record<string, Operation>): void {
  Object.assign(operations, more);
}

onTap('[data-zav-do]', ({ dataset: { zavDo = '', zavArg = '' } }, event, isRepeated) => {
  event.preventDefault();
  if (isRepeated) return;
  const operation = operations[zavDo];
  if (operation) operation(zavArg);
  else LOGGER.error(`No operation is named ${zavDo}.`);
});
