import { vq } from '#core/root';
import type { ModelData } from '../model/modelData';
import type { CurrentOptions } from '../submission/currentOptions';

/** Says what is to open once the server has answered. */
export interface Check {
  formId: string;
  formCont: string;
  mode: string;
  model: ModelData;
  /** Holds the option lists that the form is to offer. */
  addData?: CurrentOptions[];
}

export interface WorkflowState {
  // These describe the latest launch.
  modelId: string;
  formId: string;
  formCont: string;
  widgetID: string;
  renderType: string;
  /** This is true while the open form shows a request that the server has just checked. */
  preConfirmCompleted: boolean;
  /** A draft is saved only if it differs from this copy of what was fetched. */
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

/** Business code reads the state from `vq.modeler`, so that is where it lies. */
export const workflow: VqModeler & WorkflowState = Object.assign(vq.modeler, atStart);

const optionLists = new Map<string, CurrentOptions[]>();

/** Keeps the option lists that a form had when it was sent, for the way back to it. */
export function setCurrentAddData(formId: string, rows: CurrentOptions[]): void {
  optionLists.set(formId, rows);
}

export const getFormAddData = (formId: string) => optionLists.get(formId);
