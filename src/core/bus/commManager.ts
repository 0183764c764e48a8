import { vq } from '../root';
import { MessageBus } from './messageBus';

declare global {
  interface VqRoot {
    CommManager: typeof CommManager;
  }
}

/** The message bus under the names that routers, workspaces and reports use. */
export const CommManager = {
  registerHandler: MessageBus.subscribe,
  raiseEvent: MessageBus.publish,
  removeHandler: MessageBus.unsubscribe,
};

vq.CommManager = CommManager;
