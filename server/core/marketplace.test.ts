/*
 * Checks how `openMarketplace` joins features, users and a test's own options, and how `findRoute`
 * picks one of several matching routes. The cases open marketplaces in memory, without a running
 * server, and look at the resulting maps or at the error.
 */
import { expect, test } from 'vitest';
import { form, formContainer } from '../builders/forms';
import { widget } from '../builders/widgets';
import { workspace } from '../builders/workspaces';
import { testUser } from '../testUser';
import type { Feature, Route } from './feature';
import { openMarketplace } from './marketplace';
import { perServer } from './state';
import { json } from './transport/answer';
import { findRoute } from './transport/routes';

/**
 * Workspaces, widgets, forms and form containers are joined while an account is opened, so the
 * duplicates below need at least one user.
 */
const users = [testUser('anna')];

test.each<[string, Feature]>([
  ['workspace', { workspaces: [workspace('X', [])] }],
  ['widget', { widgets: () => [widget('X', 'EMPTY')] }],
  ['form', { forms: [form('X', [])] }],
  ['form container', { formContainers: [formContainer('X', form('F', []))] }],
  ['common text', { texts: { common: { X: 'Text' } } }],
  ['module', { modules: { X: '' } }],
  ['action', { actions: { X: () => ({}) } }],
  ['route', { routes: { X: () => json({}) } }],
])('two features cannot declare the same %s', (kind, feature) => {
  expect(() => openMarketplace({ one: feature, other: feature }, users)).toThrow(
    `The ${kind} "X" is declared twice: by one and by other.`,
  );
});

test('the table of users names each user once, and only declared workspaces', () => {
  // Only a repetition within one list throws. A user in `options.users` with the same name
  // replaces the one in the table.
  expect(() => openMarketplace({}, [...users, ...users])).toThrow('"anna" is declared twice');
  expect(() => openMarketplace({}, [testUser('ben', { workspaces: ['NO_WS'] })])).toThrow(
    'No feature declares the workspace "NO_WS" of ben.',
  );
});

test("features share a bundle, and a test's own feature wins over them", () => {
  // Two separate functions, so that `toBe` can tell by identity which one won.
  const [declared, own] = [() => ({}), () => ({})];
  const features = {
    one: { texts: { common: { A: 'a' }, other: { B: 'other' } }, actions: { X: declared } },
    two: {
      texts: { common: { B: 'b' } },
      workspaces: [workspace('WS', [])],
      widgets: [widget('W', 'EMPTY'), widget('KEPT', 'EMPTY')],
    },
  };
  const { texts, actions, accounts, modules } = openMarketplace(
    features,
    [testUser('anna', { workspaces: ['WS'] })],
    {
      texts: { common: { A: 'own' } },
      actions: { X: own },
      workspaces: [workspace('OWN_WS', [])],
      widgets: [widget('W', 'LIST')],
    },
  );
  expect(texts).toEqual({ common: { A: 'own', B: 'b' }, other: { B: 'other' } });
  expect(actions.get('X')).toBe(own);
  // The test's own workspaces replace the user's list, so `WS` is gone although the user names it.
  expect(accounts.get('anna')?.workspaces).toMatchObject([{ WORKSPACE_ID: 'OWN_WS' }]);
  // `W` stays first because setting an existing key of a map keeps its place.
  expect([...(accounts.get('anna')?.widgets.values() ?? [])]).toMatchObject([
    { id: 'W', metadata: { VIEW_MD: { FLD_VIEW_TYPE: 'LIST' } } },
    { id: 'KEPT' },
  ]);
  // Empty modules come from the accounts' workspaces, so the unused `WS` gets none.
  expect([...modules.keys()]).toEqual(['WSPACE_OWN_WS']);
});

test('each server has its own state', () => {
  const notesOf = perServer((): string[] => []);
  const [one, other] = [openMarketplace({}, users), openMarketplace({}, users)];
  notesOf(one).push('note');
  expect([notesOf(one), notesOf(other)]).toEqual([['note'], []]);
});

const routeNames = ['/a/*', '/a/pictures/*.svg', '/a/b', '/a/b?id', '/a/b?kind=pdf'];
const routes = new Map(routeNames.map((name): [string, Route] => [name, () => json(name)]));

test.each([
  ['/a/b', {}, '/a/b'],
  ['/a/b', { id: '7' }, '/a/b?id'],
  ['/a/b', { kind: 'pdf' }, '/a/b?kind=pdf'],
  ['/a/b', { kind: 'csv' }, '/a/b'],
  ['/a/pictures/x.svg', {}, '/a/pictures/*.svg'],
  ['/a/pictures/x.png', {}, '/a/*'],
  ['/a/', {}, 'none'],
])('%s with %o takes the route %s', (path, fields, name) => {
  // No route is called `none`, so the last row expects undefined: the star doesn't match an empty
  // rest.
  expect(findRoute(routes, path, fields)).toBe(routes.get(name));
});
