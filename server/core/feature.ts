import type { Form, FormContainer } from '../builders/forms';
import type { Widget } from '../builders/widgets';
import type { Workspace } from '../builders/workspaces';
import type { Context, Marketplace } from './marketplace';
import type { User } from './sessions/user';
import type { SyncEntry } from './sync/metadataSync';
import type { Answer } from './transport/answer';
import type { Fields, SampleRequest } from './transport/request';

/** Returns the answer, or nothing when it has none. It refuses by throwing a `RequestFault`. */
export type Action = (fields: Fields, context: Context) => object | undefined;

/** Answers anybody. Wrap it in `forSignedOn` to get the user. */
export type Route = (request: SampleRequest, marketplace: Marketplace) => Answer | Promise<Answer>;

/** The texts by bundle and key. The bundle `framework` is the app's own. */
export type Texts = Record<string, Record<string, string>>;

/** A list is either the same for all users or made for each. */
export type ListFor<Item> = Item[] | ((user: User) => Item[]);

/** What one feature adds to the marketplace. It keeps its state by `perServer` and `perUser`. */
export interface Feature {
  /**
   * A user gets those workspaces that the table of users names. A function also gets the widgets of
   * all features, by id.
   */
  workspaces?: Workspace[] | ((user: User, widgets: Map<string, Widget>) => Workspace[]);
  widgets?: ListFor<Widget>;
  forms?: ListFor<Form>;
  formContainers?: ListFor<FormContainer>;
  texts?: Texts;
  /** The scripts by module id. They win over the package's files. */
  modules?: Record<string, string>;
  /**
   * The actions by "INPUT_ACTION / PAGE_CODE_TYPE". An operation that a request selects by a field
   * such as `LOG_API` has that field's value in place of the input action. One that a field's mere
   * presence selects has the field's name.
   */
  actions?: Record<string, Action>;
  /**
   * The routes by path, in which one `*` may stand for any text. With `?field` or `?field=value` a
   * route takes only requests with that field, so that features can share an address.
   */
  routes?: Record<string, Route>;
  /** This part of the app details is merged with those of the other features. */
  details?: object | ((context: Context) => object);
  /** Returns additions to the app's holders by metadata type, such as `MENU` or `APP_`. */
  holders?: (context: Context) => object;
  /** Returns what the sync brings beside the declared widgets, forms, texts and holders. */
  syncEntries?: (context: Context, isFirstSync: boolean) => SyncEntry[];
}
