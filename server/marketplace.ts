import { readdirSync } from 'node:fs';
import path from 'node:path';
import { appDetails } from './actions/appDetails';
import type { SavedView } from './actions/savedViews';
import { newKeyPair } from './encryption/keyExchange';
import { merge } from './merge';
import { Orders } from './orders';
import { standardPicture } from './pages/userPicture';
import { projectPath } from './project';
import { type Settings, standardSettings } from './scripts/preferences';
import standardTexts from './scripts/texts.json';
import { standardWorkspaces } from './scripts/workspaces';
import { Sessions } from './sessions';
import { standardWidgets, type Widget } from './widgets/table';

export interface MarketplaceOptions {
  /** The clock starts there and runs on. */
  now?: string | Date;
  /** Other generated orders. */
  seed?: number;
  /** The list in the INIT script. */
  workspaces?: { WORKSPACE_ID: string }[];
  /** More entries of the table of widgets. */
  widgets?: Widget[];
  /** Script texts by module id. They win over the package's files. */
  modules?: Record<string, string>;
  /** By the name of the setter, as in `{ setDevice: 'D' }`. */
  settings?: Settings;
  /** By bundle; `framework` is the app's own. */
  texts?: Record<string, Record<string, string>>;
  /** Laid over the app details. */
  details?: object;
  /** Laid over the answer that the sign-on hands to the app. */
  signOnAnswer?: object;
  /** The app seals its requests, and the server its answers. */
  encryption?: boolean;
}

const packageModules = () =>
  readdirSync(projectPath('src', 'modules'))
    .filter((file) => file.endsWith('.ts'))
    .map((file) => path.basename(file, '.ts'));

/** The app asks for a module of each workspace, and most have none in the package. */
function emptyModules(workspaces: { WORKSPACE_ID: string }[]): Record<string, string> {
  const packaged = packageModules();
  const ids = workspaces.map(({ WORKSPACE_ID }) => `WSPACE_${WORKSPACE_ID}`);
  return Object.fromEntries(ids.filter((id) => !packaged.includes(id)).map((id) => [id, '']));
}

function clock(start?: string | Date): () => Date {
  const ahead = start ? new Date(start).getTime() - Date.now() : 0;
  return () => new Date(Date.now() + ahead);
}

/** Everything that one server knows. Servers share nothing. */
export function openMarketplace(options: MarketplaceOptions) {
  const { seed, workspaces = standardWorkspaces, encryption = false } = options;
  const modules = { ...emptyModules(workspaces), ...options.modules };
  const now = clock(options.now);
  const orders = new Orders({ now, seed });
  const widgets = [...standardWidgets(orders), ...(options.widgets ?? [])];
  const settings: Settings = {
    ...standardSettings,
    setNeedEncryption: encryption,
    ...options.settings,
  };
  return {
    now,
    orders,
    workspaces: [...workspaces],
    modules,
    moduleIds: [...new Set([...packageModules(), ...Object.keys(modules)])],
    widgets: new Map(widgets.map((widget) => [widget.id, widget])),
    settings,
    /** The user's changes since the start, by type. */
    changedPreferences: new Map<string, unknown>(),
    /** The ids of the apps that the user has added. */
    favouriteApps: new Set<string>(['A2']),
    /** By their ids. */
    savedViews: new Map<string, SavedView>(),
    texts: merge<Record<string, Record<string, string>>>(standardTexts, options.texts),
    details: merge(appDetails, options.details),
    signOnAnswer: {
      STATUS: 'SUCCESS',
      orderPaymentStatus: '',
      orderPaymentContractNumber: '',
      ...options.signOnAnswer,
    },
    /** For the exchange of the keys that seal what travels; without it nothing does. */
    keyPair: encryption ? newKeyPair() : undefined,
    sessions: new Sessions(),
    userPicture: standardPicture,
    /** How many requests had a fault; it numbers their answers. */
    faults: 0,
  };
}

export type Marketplace = ReturnType<typeof openMarketplace>;
