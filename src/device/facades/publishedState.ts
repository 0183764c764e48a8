import { MessageBus } from '#core/bus/messageBus';

export type ServiceState = 'ACTIVE' | 'INACTIVE';

/** The state of a service. Its changes are published on the message bus. */
export function publishedState(service: string, initial: ServiceState) {
  let State = initial;
  return {
    getState: (): ServiceState => State,
    stateChanged(reported: ServiceState): void {
      if (reported === State) return;
      const OldState = State;
      State = reported;
      MessageBus.publish(`vq.env.${service}.stateChanged`, { [service]: { State, OldState } });
    },
  };
}
