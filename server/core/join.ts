/*
 * Merges what the features declare into single maps by name, and refuses a name that is declared
 * twice. Services are joined without a user, whereas screens are joined for one user, as lists may
 * be functions of the user. Both go through the same collecting step, which also remembers the
 * owner of each name for the error message.
 */
import type { Feature, ListFor, Texts } from './feature';
import type { User } from './sessions/user';

/** The features by their names. */
export type Features = Record<string, Feature>;

/**
 * Pairs in a list, unlike an object or a map, can hold a name twice, so a repeated id within one
 * feature is noticed, too.
 */
type Entries<Value> = [name: string, value: Value][];

/** Collects the declarations of one kind from all features. Throws when a name is given twice. */
function collect<Value>(
  features: Features,
  kind: string,
  entriesOf: (feature: Feature) => Entries<Value>,
): Map<string, Value> {
  // The map keeps the order of the features and of their declarations.
  const values = new Map<string, Value>();
  const owners = new Map<string, string>();
  for (const [owner, feature] of Object.entries(features)) {
    for (const [name, value] of entriesOf(feature)) {
      const earlier = owners.get(name);
      if (earlier) {
        throw new Error(`The ${kind} "${name}" is declared twice: by ${earlier} and by ${owner}.`);
      }
      owners.set(name, owner);
      values.set(name, value);
    }
  }
  return values;
}

function joinTexts(features: Features): Texts {
  const bundles = new Set(Object.values(features).flatMap(({ texts = {} }) => Object.keys(texts)));
  // Each bundle is collected on its own: several features can add to one bundle, and a key may
  // recur in another, but not within the same one.
  const textsOf = (bundle: string) =>
    collect(features, `${bundle} text`, ({ texts }) => Object.entries(texts?.[bundle] ?? {}));
  return Object.fromEntries(
    [...bundles].map((bundle) => [bundle, Object.fromEntries(textsOf(bundle))]),
  );
}

/** Joins the declarations that are the same for all users. */
export const joinServices = (features: Features) => ({
  actions: collect(features, 'action', ({ actions = {} }) => Object.entries(actions)),
  routes: collect(features, 'route', ({ routes = {} }) => Object.entries(routes)),
  modules: collect(features, 'module', ({ modules = {} }) => Object.entries(modules)),
  dependencies: collect(features, 'module with dependencies', ({ dependencies = {} }) =>
    Object.entries(dependencies),
  ),
  texts: joinTexts(features),
  translations: collect(features, 'language', ({ translations = {} }) =>
    Object.entries(translations),
  ),
});

/** Joins the screens as the features declare them for one user. */
export function joinScreens(features: Features, user: User) {
  const listed = <Item>(list: ListFor<Item> = []) =>
    typeof list === 'function' ? list(user) : list;
  const byId = <Item extends { id: string }>(list?: ListFor<Item>): Entries<Item> =>
    listed(list).map((item) => [item.id, item]);
  // The widgets have to be joined before the workspaces, because a feature's workspace function
  // gets the complete map, including widgets of features that come later.
  const widgets = collect(features, 'widget', (feature) => byId(feature.widgets));
  const workspacesOf = ({ workspaces = [] }: Feature) =>
    typeof workspaces === 'function' ? workspaces(user, widgets) : workspaces;
  // The returned `widgets` is the same map that the workspace functions receive, so they must not
  // change it.
  return {
    workspaces: collect(features, 'workspace', (feature) =>
      workspacesOf(feature).map((workspace) => [workspace.WORKSPACE_ID, workspace]),
    ),
    widgets,
    forms: collect(features, 'form', ({ forms }) => byId(forms)),
    formContainers: collect(features, 'form container', ({ formContainers }) =>
      byId(formContainers),
    ),
  };
}
