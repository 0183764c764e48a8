/*
 * Tests the bus both directly and under its `CommManager` names, which work on the same
 * subscriptions. `heard` keeps scope name, data and event in order of arrival. Subscriptions
 * outlive a test, so each test uses an event name of its own.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { CommManager } from './commManager';
import { MessageBus } from './messageBus';

const heard: unknown[] = [];
const scope = {
  name: 'screen',
  // A method and not an arrow function, so `this` shows which scope the bus called it with.
  hear(data: unknown, event: string) {
    heard.push([this.name, data, event]);
  },
};

beforeEach(() => {
  heard.length = 0;
});

test('a subscriber hears the event once, as its scope, until namespace and scope are taken back', () => {
  CommManager.registerHandler('X', 'one', scope, scope.hear);
  // The same four arguments under the other name count as a duplicate, so one publish is heard
  // once.
  MessageBus.subscribe('X', 'one', scope, scope.hear);
  // Neither call removes anything, because namespace and scope must both match.
  MessageBus.unsubscribe('X', 'two', scope);
  MessageBus.unsubscribe('X', 'one', {});
  CommManager.raiseEvent('X', 5);
  expect(heard).toEqual([['screen', 5, 'X']]);
  CommManager.removeHandler('X', 'one', scope);
  MessageBus.publish('X');
  expect(heard).toHaveLength(1);
});

test('changes made by a subscriber, and its failure, leave the publish under way alone', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Removes itself, adds a subscriber and then fails. The running publish still reaches 'second'
  // but not 'late'.
  const once = () => {
    MessageBus.unsubscribe('Y', 'first', scope);
    MessageBus.subscribe('Y', 'late', scope, scope.hear);
    throw new Error('broken screen');
  };
  MessageBus.subscribe('Y', 'first', scope, once);
  MessageBus.subscribe('Y', 'second', scope, scope.hear);
  MessageBus.publish('Y', 1);
  expect(heard).toEqual([['screen', 1, 'Y']]);
  expect(error).toHaveBeenCalledOnce();
  MessageBus.publish('Y', 2);
  // One from the first publish, then 'second' and 'late' from this one, makes three. The failing
  // subscriber is gone, so no error is added.
  expect(heard).toHaveLength(3);
  expect(error).toHaveBeenCalledOnce();
});
