import { vq } from '#core/root';
import type { ModelData } from '../model/modelData';
import type { CurrentOptions } from '../submission/currentOptions';

/** What opens after the server's answer. */
export interface Check {
  formId: string;
  formCont: string;
  mode: string;
  model: ModelData;
  /** The option lists for the form. */
  addData?: CurrentOptions[];
}

export interface WorkflowState {
  // These describe the latest launch.
  modelId: string;
  formId: string;
  formCont: string;
  widgetID: string;
  renderType: string;
  /** True while the open form shows a request that the server has just checked. */
  preConfirmCompleted: boolean;
  /** A copy of the loaded data. A draft is saved only if it differs from this. */
  initialModelData: ModelData;
  lastCheck?: Check;
}

const atStart: WorkflowState = {
  modelId: '',
  formId: '',
  formCont: '',
  widgetID: '',
  renderType: '',
  preConfirmCompleted: false,
  initialModelData: {},
};

vq.modeler ??= {} as VqModeler;

/** Business code reads the state from `vq.modeler`, so the state is stored there. */
export const workflow: VqModeler & WorkflowState = Object.assign(vq.modeler, atStart);

const optionLists = new Map<string, CurrentOptions[]>();

/** Stores the option lists that a form had when it was sent, in case the user goes back to it. */
export function setCurrentAddData(formId: string, rows: CurrentOptions[]): void {
  optionLists.set(formId, rows);
}

export const getFormAddData = (formId: string) => optionLists.get(formId);
