/*
 * Connects one iframe to the message bus through window messages. After a handshake the frame
 * repeats the name and uid it was given, and can subscribe, unsubscribe and publish.
 * `messageReceived` checks origin and source, `faultOf` the content, and `dispatch` picks the
 * handler; bus events travel back through `proxySubscribeHandler` and `sendMessageToIFrame`.
 * `trustedOrigin` governs both directions, and `eventsList` remembers what to unsubscribe at the
 * end.
 */
import { Observable } from '../events/observable';
import { LOGGER } from '../log/logger';
import { vq } from '../root';
import { decode, encode } from '../values/encoding';
import { id } from '../values/ids';
import { isEmpty, isObject, isString } from '../values/kinds';
import { MessageBus } from './messageBus';

declare global {
  interface VqComm {
    MessageBusProxy: typeof MessageBusProxy;
  }
}

export interface FrameConfig {
  /** The expected origin of the frame. Without one, the first handshake sets it. */
  domainUrl?: string;
  /**
   * When left out, the frame is looked up by `windowName` as messages arrive.
   */
  window?: Window;
  windowName: string;
}

/**
 * The frame's page writes these fields, so action, name and uid are `unknown` until they have been
 * compared.
 */
interface FrameMessage {
  action?: unknown;
  name?: unknown;
  uid?: unknown;
  data?: { eventname?: string; eventdata?: unknown };
}

/**
 * Extends the message bus into one embedded frame. A handshake first establishes the frame's
 * identity.
 */
export class MessageBusProxy extends Observable {
  /**
   * `declare` only states the types. Ordinary fields could be reset to undefined once `super()`
   * returns.
   */
  declare initConfig: FrameConfig;
  declare trustedOrigin: string;
  declare iFrameWindow: Window | undefined;
  declare iFrameName: string;
  declare iFrameUniqueId: string;
  declare nameSpace: string;
  declare eventsList: string[];
  declare windowListener: (event: MessageEvent) => void;
  declare _initializeFailed: boolean;

  constructor(config: FrameConfig) {
    super();
    this.initConfig = config;
    // '*' accepts each origin until the first handshake replaces it.
    this.trustedOrigin = config.domainUrl || '*';
    this.iFrameWindow = config.window;
    this.iFrameName = config.windowName;
    this.iFrameUniqueId = id();
    // The uid keeps two bridges to frames of the same name apart on the bus. Name 'f1' and uid
    // 'u7' give 'f1.u7'.
    this.nameSpace = `${this.iFrameName}.${this.iFrameUniqueId}`;
    this.eventsList = [];
    this.initEventListener();
  }

  initEventListener(): void {
    this.on('destroy', this.proxyDestroyed);
    // Kept in a member because `removeEventListener` needs the very same function. The arrow also
    // fixes `this`.
    this.windowListener = (event) => this.messageReceived(event);
    this._initializeFailed = typeof globalThis.addEventListener !== 'function';
    if (this._initializeFailed) {
      LOGGER.error(
        'Unable to listen to the window.message() event. Could be a case of non supported browser.',
      );
    } else globalThis.addEventListener('message', this.windowListener);
  }

  /** The base class clears all members right after this. */
  proxyDestroyed(): void {
    // Without a listener no message came in, so there are no subscriptions to end either.
    if (this._initializeFailed) return;
    globalThis.removeEventListener('message', this.windowListener);
    this.cleanupEvents();
  }

  messageReceived(event: MessageEvent): void {
    if (this.trustedOrigin !== '*' && this.trustedOrigin !== event.origin) {
      LOGGER.debug(`Message from the origin ${event.origin} ignored: it is not trusted.`);
      return;
    }
    // Looked up late and again until found, so the iframe may join the page after the bridge was
    // built.
    this.iFrameWindow ??= findFrame(this.iFrameName);
    // The origin alone is not enough, since other windows can share it.
    if (!this.iFrameWindow || event.source !== this.iFrameWindow) {
      LOGGER.debug(`Message ignored: it does not come from the frame ${this.iFrameName}.`);
      return;
    }
    event.preventDefault();
    const message = readMessage(event.data);
    // The sender is known to be the frame by now, so a fault is logged as an error. Messages from
    // elsewhere were only worth a debug line.
    const fault = this.faultOf(message);
    if (fault) LOGGER.error(fault);
    else this.dispatch(message as FrameMessage, event);
  }

  /**
   * Undefined means no fault. The order counts: the message must exist before its action is read,
   * and a handshake must pass before name and uid are compared, because its reply is what tells
   * the frame both.
   */
  private faultOf(message: FrameMessage | undefined): string | undefined {
    if (!message) {
      return `Payload received for ${this.iFrameName} is not a valid JSON object. So ignoring this message.`;
    }
    if (isEmpty(message.action)) {
      return "Invalid data packet received. 'action' key not present in data.";
    }
    if (message.action === 'handshake') return undefined;
    if (message.name !== this.iFrameName) {
      return `The name ${message.name} does not match properly with iFrameName.`;
    }
    if (message.uid !== this.iFrameUniqueId) {
      return `The uid ${message.uid} does not match properly with iFrameId.`;
    }
    return undefined;
  }

  private dispatch(message: FrameMessage, event: MessageEvent): void {
    switch (message.action) {
      case 'handshake':
        this.handshakeReceived(message, event);
        break;
      case 'subscribe':
        this.subscribeReceived(message);
        break;
      case 'unsubscribe':
        this.unsubscribeReceived(message);
        break;
      case 'publish':
        this.publishReceived(message);
        break;
      default:
        // `faultOf` only asks that there is an action, so an unknown one such as 'resend' gets
        // this far.
        LOGGER.error(`Invalid action ${message.action} received. Cannot process message.`);
    }
  }

  /** A frame that loads again starts with no subscriptions. */
  handshakeReceived(_message: FrameMessage, event: MessageEvent): void {
    // Set before the reply, so the reply and all later messages are addressed to this origin and
    // not to '*'.
    this.trustedOrigin = event.origin;
    // The uid belongs to the bridge, so a frame that loads again is given the same one.
    this.sendMessageToIFrame({
      action: 'handshake',
      name: this.iFrameName,
      uid: this.iFrameUniqueId,
      parentLocation: globalThis.location.origin,
      data: {},
    });
    this.cleanupEvents();
  }

  subscribeReceived({ data }: FrameMessage): void {
    if (!data?.eventname) {
      LOGGER.error(`Subscribe request received from ${this.iFrameName} without any event name.`);
      return;
    }
    // The handler is passed unbound; the bus calls it with the scope, which is this bridge.
    MessageBus.subscribe(data.eventname, this.nameSpace, this, this.proxySubscribeHandler);
    this.eventsList.push(data.eventname);
  }

  unsubscribeReceived({ data }: FrameMessage): void {
    const position = this.eventsList.indexOf(data?.eventname ?? '');
    // A name to which this frame has not subscribed is passed over without a log line.
    if (position < 0) return;
    const [eventname = ''] = this.eventsList.splice(position, 1);
    MessageBus.unsubscribe(eventname, this.nameSpace, this);
  }

  publishReceived({ data }: FrameMessage): void {
    if (data?.eventname) {
      LOGGER.debug(`The frame ${this.iFrameName} publishes ${data.eventname}.`);
      // Only null and undefined become an empty object; 0 and false go through. A frame that also
      // subscribes to the event gets its own message back.
      MessageBus.publish(data.eventname, data.eventdata ?? {});
    } else {
      LOGGER.error(
        `Publish request recieved from ${this.iFrameName} without any event name. Payload is `,
        data,
      );
    }
  }

  proxySubscribeHandler(data: unknown, eventname: string): void {
    this.sendMessageToIFrame({
      action: 'publish',
      name: this.iFrameName,
      uid: this.iFrameUniqueId,
      eventname,
      data,
    });
  }

  /** Data that cannot be copied into the frame, such as functions, is sent as JSON text. */
  sendMessageToIFrame(message: object): void {
    try {
      // The browser delivers only if the frame still has this origin. Data that cannot be cloned
      // makes the call throw.
      this.iFrameWindow?.postMessage(message, this.trustedOrigin);
    } catch {
      try {
        // The frame must therefore be ready for text as well as objects. Only a failure of this
        // second attempt is logged.
        this.iFrameWindow?.postMessage(encode(message), this.trustedOrigin);
      } catch (error) {
        LOGGER.error('Caught error while posting message to iFrame :', message, error);
      }
    }
  }

  cleanupEvents(): void {
    // The list is replaced after the loop, because taking names out during it would skip some.
    for (const event of this.eventsList) MessageBus.unsubscribe(event, this.nameSpace, this);
    this.eventsList = [];
  }
}

/**
 * Looks only at iframes of this document, not at nested ones. The first match wins when a name
 * occurs twice.
 */
function findFrame(name: string): Window | undefined {
  const frames = [...document.querySelectorAll('iframe')];
  return frames.find((frame) => frame.name === name)?.contentWindow ?? undefined;
}

function readMessage(payload: unknown): FrameMessage | undefined {
  // Text that `decode` cannot read ends as undefined, just like a payload that is no object, and
  // `faultOf` reports both.
  try {
    const message = isString(payload) ? decode(payload) : payload;
    return isObject(message) ? message : undefined;
  } catch {
    return undefined;
  }
}

vq.comm.MessageBusProxy = MessageBusProxy;
