import { readdirSync } from 'node:fs';
import path from 'node:path';
import { appDetails } from './actions/appDetails';
import { newKeyPair } from './encryption/keyExchange';
import { merge } from './merge';
import { Orders } from './orders';
import { projectPath } from './project';
import { type Settings, standardSettings } from './scripts/preferences';
import standardTexts from './scripts/texts.json';
import standardWorkspaces from './scripts/workspaces.json';
import { Sessions } from './sessions';
import { standardWidgets, type Widget } from './widgets/table';

export interface MarketplaceOptions {
  /** The clock starts there and runs on. */
  now?: string | Date;
  /** Other generated orders. */
  seed?: number;
  /** The list in the INIT script. */
  workspaces?: object[];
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

function clock(start?: string | Date): () => Date {
  const ahead = start ? new Date(start).getTime() - Date.now() : 0;
  return () => new Date(Date.now() + ahead);
}

/** Everything that one server knows. Servers share nothing. */
export function openMarketplace(options: MarketplaceOptions) {
  const { seed, workspaces = standardWorkspaces, modules = {}, encryption = false } = options;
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
    workspaces,
    modules,
    moduleIds: [...new Set([...packageModules(), ...Object.keys(modules)])],
    widgets: new Map(widgets.map((widget) => [widget.id, widget])),
    settings,
    /** The user's changes since the start, by type. */
    changedPreferences: new Map<string, unknown>(),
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
    /** How many requests had a fault; it numbers their answers. */
    faults: 0,
  };
}

export type Marketplace = ReturnType<typeof openMarketplace>;
