import type { Form, FormContainer } from '../builders/forms';
import type { Widget } from '../builders/widgets';
import type { Workspace } from '../builders/workspaces';
import type { Context, Marketplace } from './marketplace';
import type { User } from './sessions/user';
import type { SyncEntry } from './sync/metadataSync';
import type { Answer } from './transport/answer';
import type { Fields, SampleRequest } from './transport/request';

/** Returns the answer, if it has one. To refuse the request, it throws a `RequestFault`. */
export type Action = (fields: Fields, context: Context) => object | undefined;

/** Answers any request. Wrap it in `forSignedOn` to get the user. */
export type Route = (request: SampleRequest, marketplace: Marketplace) => Answer | Promise<Answer>;

/** The texts by bundle and key. The bundle `framework` is the app's own. */
export type Texts = Record<string, Record<string, string>>;

/** A list is either the same for all users or made for each. */
export type ListFor<Item> = Item[] | ((user: User) => Item[]);

/** The contribution of one feature to the marketplace. It keeps its state with `perServer` and `perUser`. */
export interface Feature {
  /**
   * The workspaces. Each user gets those that the table of users names. A function also gets the widgets of all
   * features, by id.
   */
  workspaces?: Workspace[] | ((user: User, widgets: Map<string, Widget>) => Workspace[]);
  widgets?: ListFor<Widget>;
  forms?: ListFor<Form>;
  formContainers?: ListFor<FormContainer>;
  texts?: Texts;
  /**
   * The texts in other languages, by language. What one of them lacks stays in English. The bundle `server` holds
   * what the server writes itself, by its English text.
   */
  translations?: Record<string, Texts>;
  /** The scripts by module id. They replace the package's files. */
  modules?: Record<string, string>;
  /** The modules that have to run before others, by the ids of those. */
  dependencies?: Record<string, string[]>;
  /**
   * The actions by "INPUT_ACTION / PAGE_CODE_TYPE". Some requests name an operation in a field such as `LOG_API`.
   * Then the value of that field replaces the input action. With `?FIELD` in place of the input action, the action
   * answers all requests that have this field.
   */
  actions?: Record<string, Action>;
  /**
   * The routes by path, in which one `*` matches any text. With `?field` or `?field=value` a route only answers
   * requests with that field, so that features can share an address.
   */
  routes?: Record<string, Route>;
  /** The feature's part of the app details, which are merged with those of the others. */
  details?: object | ((context: Context) => object);
  /** Returns additions to the app's holders by metadata type, such as `MENU` or `APP_`. */
  holders?: (context: Context) => object;
  /** Returns further entries for the sync, in addition to the declared widgets, forms, texts and holders. */
  syncEntries?: (context: Context, isFirstSync: boolean) => SyncEntry[];
}
