import type { Listener } from '#core/events/observable';
import type { WalkedForm } from '../checks/formWalk';
import type { ItemConfig } from '../contract/itemConfig';
import type { TabPanel } from '../contract/panels';
import type { FormWrapper, WrapperPanel } from '../contract/wrapper';
import type { FormModel } from '../model/formModel';
import type { FormScreenView } from '../screenView/formScreenView';
import type { WaitingCall } from './callQueue';

/** The last arguments of an operation on a field in a repeated row. */
export type Row = [index?: number, multiFormId?: string];

/** The members of the manager that its operations use. */
export interface LiveForm extends WalkedForm {
  readonly formId?: string;
  readonly model: FormModel;
  readonly screenView: FormScreenView;
  readonly wrapper: FormWrapper;
  readonly wrapperPanel: WrapperPanel;
  readonly formPanelRendered: boolean;
  readonly hasWrapperEnded: boolean;
  readonly awaitsForm: boolean;
  /** The ids of the fields that code has changed, beside their values. */
  readonly changedFields: Set<string>;
  readonly awaitedTabs: ReadonlySet<object>;
  readonly addedTabs: ReadonlySet<ItemConfig>;
  readonly func_queue: WaitingCall[];
  /** The tabs that are the content of the whole form. */
  contextContainer?: TabPanel;
  add_to_queue(fn: Listener, scope?: unknown, args?: unknown[]): void;
  dropAwaitedForm(formId: string): boolean;
  applyRowConditions(index: number, multiFormId: string): void;
}
