/*
 * Checks that a noted screen counts as left after each way of moving on, and that a note taken on
 * the landing page works too.
 */
import { expect, test } from 'vitest';
import { Component } from '#core/components/component';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { leaveRecord, noteScreen } from './noteScreen';

/**
 * Each call makes a new component, so reopening the same workspace is noticed by the object and
 * not by its id.
 */
const open = () => workspaceMetadata.setCurrentWorkspace(new Component());
const end = () => (workspaceMetadata.getCurrentWorkspace() as Component).destroy();

test.each<[string, () => void]>([
  ['opens another workspace, or the same one again', open],
  ['goes on to the next record', leaveRecord],
  ['goes to the landing page', end],
])('a screen is left once its user %s', (_, goOn) => {
  open();
  const isStillHere = noteScreen();
  expect(isStillHere()).toBe(true);
  goOn();
  expect(isStillHere()).toBe(false);
});

test('the landing page is a screen, too', () => {
  open();
  // The ended workspace stays the current one, so the note is taken with `hasEnded` already true.
  end();
  const isStillHere = noteScreen();
  expect(isStillHere()).toBe(true);
  open();
  expect(isStillHere()).toBe(false);
});
