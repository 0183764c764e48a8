import { LOGGER } from '#core/log/logger';
import { pressByKey } from '../document/gestures/pressByKey';
import { onTap } from '../document/gestures/taps';
import { pageOwner } from '../document/listen';

type Operation = (argument: string, control: HTMLElement) => void;

const operations: Record<string, Operation> = Object.create(null);

/** Templates hold no script: a control names its operation in `data-zav-do`, the argument in `data-zav-arg`. */
export function addOperations(more: Record<string, Operation>): void {
  Object.assign(operations, more);
}

onTap('[data-zav-do]', (control, event) => {
  const { zavDo = '', zavArg = '' } = control.dataset;
  event.preventDefault();
  const operation = operations[zavDo];
  if (operation) operation(zavArg, control);
  else LOGGER.error(`No operation is named ${zavDo}.`);
});

// The browser does so for links with an address and for buttons.
pressByKey(pageOwner, document.documentElement, '[data-zav-do][role="link"]');
