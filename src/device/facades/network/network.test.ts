import { expect, test, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { needs } from '#core/needs';
import { type Container, container, type LifeEvent } from '../../container/container';
import { network } from './network';
import { HybridNetworkHandler } from './networkHandler';

test('each real change of the connection is published once, however many handlers listen', () => {
  const listeners: [LifeEvent, () => void][] = [];
  const raise = (event: LifeEvent) => {
    for (const [name, run] of listeners) if (name === event) run();
  };
  const phone: Partial<Container> = {
    connectionType: () => 'none',
    on: (event, run) => void listeners.push([event, run]),
  };
  Object.assign(container, phone);
  const published = vi.fn();
  MessageBus.subscribe('vq.env.network.stateChanged', 'test', undefined, published);

  expect(needs.networkState).toBe('ACTIVE');
  network.setHandler(new HybridNetworkHandler());
  expect(needs.networkState).toBe('INACTIVE');
  network.setHandler(new HybridNetworkHandler());
  raise('offline');
  expect(published).toHaveBeenCalledOnce();

  raise('online');
  raise('online');
  expect(network.getState()).toBe('ACTIVE');
  expect(published.mock.calls.map(([data]) => data)).toEqual([
    { network: { State: 'INACTIVE', OldState: 'ACTIVE' } },
    { network: { State: 'ACTIVE', OldState: 'INACTIVE' } },
  ]);
});
