import { Observable } from '../events/observable';
import { needs } from '../needs';
import type { Registration } from '../registries/componentMap';
import { VLCR } from '../registries/componentRegistry';
import { vq } from '../root';
import { isValidDOMObject } from '../values/kinds';
import { getRandomNumber } from './randomNumber';

/** What a binding's classes get to know about a wait. */
export interface Wait {
  /** The request, or any other object for which the caller waits. */
  config?: object;
  text?: string;
  /** The elements that wait. Without them, the whole page does. */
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
  /** What the caller has identified the wait by. */
  request: object;
  loadingText: string;
  /** The result of the page's mask for this wait. */
  shown?: unknown;
}

/** Tells the binding when to draw, label and remove the mask of a wait. It draws nothing itself. */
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

  /**
   * The caller identifies its wait by any object, such as a request's configuration, an element or
   * a scope.
   */
  initiateLoadMask(request: object, text?: string, element?: object): void {
    const shown = needs.pageMask?.show(request);
    const requestID = getRandomNumber();
    this.loadMaskRequestQueue.push({ requestID, request, loadingText: text || '', shown });
    Object.assign(request, { requestID });
    const owner = ownerOf(request);
    this.waitsOf.set(owner, [...(this.waitsOf.get(owner) ?? []), requestID]);
    tellBinding('INIT', { config: request, text, ...(element && { elementConfig: element }) });
  }

  hideLoadMask(request: object, element?: object): void {
    // This is called several times for each answer, and also for requests without a mask.
    const wait = this.endWait(request);
    if (wait) needs.pageMask?.hide(wait.shown);
    if (element) tellBinding('RELEASE', { elementConfig: element });
    const newest = this.loadMaskRequestQueue.at(-1);
    if (newest) tellBinding('INIT', { config: request, text: newest.loadingText });
    else tellBinding('COMPLETE', request);
  }

  /** Lets the user go on without the answers that are still to come. */
  endAllWaits(): void {
    const waits = this.loadMaskRequestQueue;
    this.loadMaskRequestQueue = [];
    for (const { shown } of waits) needs.pageMask?.hide(shown);
    tellBinding('COMPLETE', {});
  }

  /**
   * Removes and returns the wait, if there is one. A copy of the object that has started it also
   * works, because it has the same id.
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

/**
 * Views pass a new jQuery set at each call, so the first element of the set identifies the wait.
 */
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
