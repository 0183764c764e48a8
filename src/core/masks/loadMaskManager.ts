import { Observable } from '../events/observable';
import { needs } from '../needs';
import type { Registration } from '../registries/componentMap';
import { VLCR } from '../registries/componentRegistry';
import { vq } from '../root';
import { isValidDOMObject } from '../values/kinds';
import { getRandomNumber } from './randomNumber';

/** A binding's classes learn this about a wait. */
export interface Wait {
  /** Is the request, or whatever else the caller waits for. */
  config?: object;
  text?: string;
  /** Only these elements wait. */
  elementConfig?: object;
}

declare global {
  interface VqComponents {
    loadMask: Registration<
      { COMP_TYPE: 'GLOBAL_AJAX_LISTENERS'; SEQUENCE: Sequence },
      Wait,
      object
    >;
  }
  interface VqCore {
    loadMaskManager: typeof LoadMaskManager;
  }
  var VQLOADMASKMANAGER: LoadMaskManager;
}

interface OpenWait {
  requestID: number;
  loadingText: string;
  /** Is what the page's mask has returned for this wait. */
  shown?: unknown;
}

/** Tells the binding when to draw, label and remove the mask of a wait; it draws nothing itself. */
export class LoadMaskManager extends Observable {
  declare loadMaskRequestQueue: OpenWait[];
  declare waitsOf: WeakMap<object, number[]>;

  constructor() {
    super();
    this.loadMaskRequestQueue = [];
    this.waitsOf = new WeakMap();
  }

  getLoadMaskManager(): this {
    return this;
  }

  /** A caller names its wait by any object: a request configuration, an element, a scope. */
  initiateLoadMask(request: object, text?: string, element?: object): void {
    const shown = needs.pageMask?.show();
    const requestID = getRandomNumber();
    this.loadMaskRequestQueue.push({ requestID, loadingText: text || '', shown });
    Object.assign(request, { requestID });
    const owner = ownerOf(request);
    this.waitsOf.set(owner, [...(this.waitsOf.get(owner) ?? []), requestID]);
    tellBinding('INIT', { config: request, text, ...(element && { elementConfig: element }) });
  }

  hideLoadMask(request: object, element?: object): void {
    // An answer is told more than once, and also where no mask stood for its request.
    const wait = this.endWait(request);
    if (wait) needs.pageMask?.hide(wait.shown);
    if (element) tellBinding('RELEASE', { elementConfig: element });
    const newest = this.loadMaskRequestQueue.at(-1);
    if (newest) tellBinding('INIT', { config: request, text: newest.loadingText });
    else tellBinding('COMPLETE', request);
  }

  /**
   * Returns the wait, if there was one. A copy of the object that started it ends it too, by the id that
   * it carries.
   */
  private endWait(request: { requestID?: number }): OpenWait | undefined {
    const endedId = this.waitsOf.get(ownerOf(request))?.pop() ?? request.requestID;
    const ended = this.loadMaskRequestQueue.find(({ requestID }) => requestID === endedId);
    this.loadMaskRequestQueue = this.loadMaskRequestQueue.filter((wait) => wait !== ended);
    return ended;
  }
}

type Sequence = 'INIT' | 'RELEASE' | 'COMPLETE';

const noElement = {};

/** Views pass a new set of elements at each call, so their waits belong to its first element. */
function ownerOf(request: object): object {
  const isSet = 'length' in request && !isValidDOMObject(request);
  return isSet ? ((request as ArrayLike<object>)[0] ?? noElement) : request;
}

function tellBinding(sequence: Sequence, config: Wait): void {
  const Listener = VLCR.findCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: sequence });
  if (Listener) new Listener(config);
}

export const VQLOADMASKMANAGER = new LoadMaskManager();

vq.core.loadMaskManager = LoadMaskManager;
globalThis.VQLOADMASKMANAGER = VQLOADMASKMANAGER;
