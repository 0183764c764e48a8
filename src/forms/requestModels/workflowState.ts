import { vq } from '#core/root';
import type { FormManager } from '../manager/formManager';
import type { ModelData } from '../model/modelData';
import type { CurrentOptions } from '../submission/currentOptions';

/** What scripts can read of a launch, and change. */
interface PublicState {
  modelId: string;
  formId: string;
  formCont: string;
  widgetID: string;
  renderType: string;
  /** True while the open form shows a request that the server has just checked. */
  preConfirmCompleted: boolean;
  /** A copy of the loaded data. A draft is saved only if it differs from this. */
  initialModelData: ModelData;
}

/** One launch, with all steps of its form. Others may stand beside it, each in a widget of its own. */
export interface RequestLaunch extends PublicState {
  /** True if the request is about a record of a list. */
  isForLiveRecord: boolean;
  /** The option lists that the form had when it was last sent. */
  sentOptions?: CurrentOptions[];
}

/** What opens after the server's answer. */
export interface Check {
  formId: string;
  formCont: string;
  mode: string;
  model: ModelData;
  /** The option lists for the form. */
  addData?: CurrentOptions[];
  launch: RequestLaunch;
}

export interface WorkflowState extends PublicState {
  lastCheck?: Check;
}

const atStart: PublicState = {
  modelId: '',
  formId: '',
  formCont: '',
  widgetID: '',
  renderType: '',
  preConfirmCompleted: false,
  initialModelData: {},
};
let latest: RequestLaunch = { ...atStart, isForLiveRecord: false };

vq.modeler ??= {} as VqModeler;

/** Business code reads the state of the latest launch from `vq.modeler`, and may change it there. */
export const workflow = vq.modeler as VqModeler & WorkflowState;

for (const field of Object.keys(atStart)) {
  Object.defineProperty(workflow, field, {
    get: () => Reflect.get(latest, field),
    set: (value: unknown) => void Reflect.set(latest, field, value),
    enumerable: true,
    configurable: true,
  });
}

export function setLatestLaunch(launch: RequestLaunch): void {
  latest = launch;
}

const launches = new WeakMap<FormManager, RequestLaunch>();

export function setLaunchOf(form: FormManager, launch: RequestLaunch): void {
  launches.set(form, launch);
}

/** Without a form, or for one that a script has built, this is the latest launch. */
export const launchOf = (form?: FormManager): RequestLaunch =>
  (form && launches.get(form)) ?? latest;

/** Returns the widget whose content the forms of a launch replace. Without one, they open in a window. */
export const appWidgetOf = ({ renderType, widgetID }: RequestLaunch): string | undefined =>
  renderType === 'APP' ? widgetID : undefined;

const optionLists = new Map<string, CurrentOptions[]>();

/** Stores the option lists that a form had when it was sent, for scripts. */
export function setCurrentAddData(formId: string, rows: CurrentOptions[]): void {
  optionLists.set(formId, rows);
}

export const getFormAddData = (formId: string) => optionLists.get(formId);
