import type { KeyPairKeyObjectResult } from 'node:crypto';
import type { Action, Feature, Route, Texts } from './feature';
import { type Features, joinServices } from './join';
import { merge } from './merge';
import { newKeyPair } from './sealing/keyExchange';
import { type Account, openAccount } from './sessions/account';
import { Sessions } from './sessions/sessions';
import type { User } from './sessions/user';
import { emptyModules } from './startUp/modules';
import type { Settings } from './startUp/preferences';
import type { PackageOptions } from './transport/packageFiles';
import type { VariationName } from './transport/variations';

/**
 * The options include a test's own feature. Its declarations replace the sample's records with the same name, and its
 * workspaces replace those of every user.
 */
export interface MarketplaceOptions extends Feature, PackageOptions {
  /** The clock starts at this time and runs on. */
  now?: string | Date;
  /** Another seed gives other generated records. */
  seed?: number;
  /** These users are added to the table, or replace its users with the same name. */
  users?: User[];
  /** Settings for every user, as in `{ setDevice: 'D' }`. */
  settings?: Settings;
  /** Fields that are added to the answer of the sign-on. */
  signOnAnswer?: object;
  /** True seals the app's requests and the server's answers. */
  encryption?: boolean;
  /** Answers are written with these variations. The default is what every real server does. */
  untidy?: readonly VariationName[];
}

/** All data of one server. Servers share nothing. */
export interface Marketplace {
  options: MarketplaceOptions;
  now: () => Date;
  /** Moves the clock ahead, so that a test needn't wait. */
  skip: (seconds: number) => void;
  /** The test's own feature comes last. */
  features: Feature[];
  actions: Map<string, Action>;
  routes: Map<string, Route>;
  modules: Map<string, string>;
  dependencies: Map<string, string[]>;
  texts: Texts;
  translations: Map<string, Texts>;
  /** The accounts by sign-on name. */
  accounts: Map<string, Account>;
  sessions: Sessions;
  /** The pages' sealing keys are encrypted with this pair. Without it nothing is sealed. */
  keyPair?: KeyPairKeyObjectResult;
  /** The states of the features. Only `perServer` reads and writes them. */
  states: Map<unknown, unknown>;
}

/** The marketplace for one signed-on user. Actions and functions for records get this. */
export type Context = Marketplace & Account;

function openClock(start?: string | Date): Pick<Marketplace, 'now' | 'skip'> {
  let ahead = start ? new Date(start).getTime() - Date.now() : 0;
  return {
    now: () => new Date(Date.now() + ahead),
    skip(seconds) {
      ahead += seconds * 1000;
    },
  };
}

function usersByName(users: User[]): Map<string, User> {
  const byName = new Map<string, User>();
  for (const user of users) {
    if (byName.has(user.name)) throw new Error(`The user "${user.name}" is declared twice.`);
    byName.set(user.name, user);
  }
  return byName;
}

/** Joins the features for these users. Throws when a name is given twice or is unknown. */
export function openMarketplace(
  features: Features,
  users: User[],
  options: MarketplaceOptions = {},
): Marketplace {
  const { encryption = false } = options;
  const declared = joinServices(features);
  const own = joinServices({ test: options });
  const test = { ...options, settings: { setNeedEncryption: encryption, ...options.settings } };
  const allUsers = new Map([...usersByName(users), ...usersByName(options.users ?? [])]);
  const accounts = [...allUsers.values()].map((user) => openAccount(user, features, test));
  const workspaces = accounts.flatMap((account) => account.workspaces);
  return {
    options,
    ...openClock(options.now),
    features: [...Object.values(features), options],
    actions: new Map([...declared.actions, ...own.actions]),
    routes: new Map([...declared.routes, ...own.routes]),
    modules: new Map([...emptyModules(workspaces), ...declared.modules, ...own.modules]),
    dependencies: new Map([...declared.dependencies, ...own.dependencies]),
    texts: merge(declared.texts, own.texts),
    translations: new Map([...declared.translations, ...own.translations]),
    accounts: new Map(accounts.map((account) => [account.user.name, account])),
    sessions: new Sessions(),
    keyPair: encryption ? newKeyPair() : undefined,
    states: new Map(),
  };
}
