import type { Listener } from '#core/events/observable';
import type { TabPanel } from '../contract/panels';
import type { FormWrapper, WrapperPanel } from '../contract/wrapper';
import type { FormModel } from '../model/formModel';
import type { FormScreenView } from '../screenView/formScreenView';

/** An operation takes these as its last arguments when its field lies in a repeated row. */
export type Row = [index?: number, multiFormId?: string];

/** The manager's operations see this much of it. */
export interface LiveForm {
  readonly formId?: string;
  readonly model: FormModel;
  readonly screenView: FormScreenView;
  readonly wrapper: FormWrapper;
  readonly wrapperPanel: WrapperPanel;
  readonly formPanelRendered: boolean;
  readonly hasWrapperEnded: boolean;
  /** Holds the tabs that are the content of the whole form. */
  contextContainer?: TabPanel;
  add_to_queue(fn: Listener, scope?: unknown, args?: unknown[]): void;
  applyRowConditions(index: number, multiFormId: string): void;
}
