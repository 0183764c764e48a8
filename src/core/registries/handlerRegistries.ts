import { type Listener, Observable } from '../events/observable';
import { isEmpty } from '../values/kinds';
import type { ComponentClass } from './componentRegistry';
import { holderOf, publish } from './publish';
import { createRegistry } from './registry';

declare global {
  var VABR: typeof registries.VABR;
  var VACTH: typeof registries.VACTH;
  var ACHR: typeof registries.ACHR;
  var VMSHR: typeof registries.VMSHR;
  var QCCHF: typeof registries.QCCHF;
  var VWSBHF: typeof registries.VWSBHF;
  var VFLR: typeof registries.VFLR;
  var VVTR: typeof registries.VVTR;
  var VLHFR: typeof registries.VLHFR;
}

const byId = (id: string) => id;
const emptyRecord = (): object => ({});
const missing = () => undefined;
const noHandler = () => null;

const listeners = createRegistry<[formId: string], ComponentClass, undefined>(byId, missing);
const templates = createRegistry<[id: string], string | Listener, object>(byId, emptyRecord);
const contents = createRegistry<[framework: string, position: string], unknown, string>(
  (framework, position) => `${framework}___${position}`,
  () => 'The Header or Footer is NOT configured',
  (value) => !isEmpty(value),
);

const registries = {
  /** Buttons of form containers. The ids may contain "_", so a line break separates them. */
  VABR: createRegistry<[actionId: string, containerId: string], Listener, undefined>(
    (actionId, containerId) => `${actionId}\n${containerId}`,
    missing,
  ),
  /** Custom tools in the headers of widgets. */
  VACTH: createRegistry<[toolId: string], unknown, object>(byId, emptyRecord),
  /** Holds the handlers that run before an app of an app container is launched. */
  ACHR: createRegistry<[appId: string], unknown, null>(byId, noHandler),
  /** Holds the custom space of the workspace menu. There is only one, so its key is empty. */
  VMSHR: createRegistry<[], unknown, null>(() => '', noHandler),
  /** Taps on the rows of simple lists. */
  QCCHF: Object.assign(
    new Observable(),
    createRegistry<[viewId: string], ComponentClass, undefined>(byId, missing),
  ),
  /** System buttons in the bottom bars of widgets. */
  VWSBHF: createRegistry<[buttonId: string], Listener | ComponentClass, undefined>(byId, missing),
  /** Holds the classes that listen to forms. */
  VFLR: { registerListener: listeners.registerHandler, getListener: listeners.getHandler },
  VVTR: {
    registerTemplate: templates.registerHandler,
    getTemplate: templates.getHandler,
    processTemplate: templates.executeHandler,
  },
  VLHFR: { registerContent: contents.registerHandler, getContent: contents.getHandler },
};

export const { VABR, VACTH, ACHR, VMSHR, QCCHF, VWSBHF, VFLR, VVTR, VLHFR } = registries;

Object.assign(globalThis, registries);
publish('vq.appHeader.customToolsHandler', holderOf(VACTH));
publish('vq.AppContainerHandlerRegistry', holderOf(ACHR));
publish('vq.workspace.CustomMenuSpaceHandlerReg', holderOf(VMSHR));
publish('vq.widget.CellClickHandlerFactory', QCCHF);
publish('vq.widget.SystemButtonsHandlerFactory', VWSBHF);
publish('vq.form.listeners.Register', VFLR);
publish('vq.view.templateRegistry', holderOf(VVTR));
publish('vq.lib.headerFooterRegistry', holderOf(VLHFR));
