/*
 * Tests the bridge against a real iframe that records what it gets and posts what a test tells it
 * to. Most tests start with `join`, which completes the handshake and yields the uid that later
 * messages must carry. Window messages arrive later than the call that posts them, so a test waits
 * with `receive` for a reply, or with `settled` before it checks that nothing happened.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MessageBus } from './messageBus';
import { type FrameConfig, MessageBusProxy } from './messageBusProxy';

interface Received {
  action: string;
  uid: string;
  [name: string]: unknown;
}

/** The frame's page stores what it receives, and posts only what a test tells it to. */
const framePage = `<script>
  received = [];
  addEventListener('message', (event) => received.push(event.data));
  say = (message) => parent.postMessage(message, '*');
</script>`;

let frame: HTMLIFrameElement;
let proxy: MessageBusProxy;
const heard = vi.fn();

/**
 * A `srcdoc` frame has the origin of the page around it, so the test can read its variables and
 * call its functions directly.
 */
const inFrame = () =>
  frame.contentWindow as Window & { received: Received[]; say(message: unknown): void };
/**
 * `count` is the total since the frame loaded and not the number of new messages: after `join`,
 * `receive(2)` waits for one more. It returns the latest.
 */
const receive = (count: number) =>
  vi.waitFor(() => {
    expect(inFrame().received).toHaveLength(count);
    return inFrame().received[count - 1] as Received;
  });
/** Window messages arrive in order. So all that was posted before this one has been handled. */
const settled = () =>
  new Promise<void>((resolve) => {
    // The listener stays on the test page, and a later 'settled' triggers it again without effect,
    // because a promise resolves only once.
    addEventListener('message', ({ data }) => data === 'settled' && resolve());
    inFrame().say('settled');
  });

function join(config: Partial<FrameConfig> = {}): Promise<Received> {
  // Unless a test passes `window`, the proxy has to find the frame by its name.
  proxy = new MessageBusProxy({ windowName: 'f1', ...config });
  // Carries no name or uid, since the frame learns them from the reply.
  inFrame().say({ action: 'handshake' });
  return receive(1);
}

beforeEach(async () => {
  for (const level of ['error', 'debug'] as const) {
    vi.spyOn(console, level).mockImplementation(() => {});
  }
  frame = document.createElement('iframe');
  frame.name = 'f1';
  frame.srcdoc = framePage;
  // The listener goes on before the frame is appended, because that starts the loading. `say`
  // exists only once the page has loaded.
  const loaded = new Promise((resolve) => frame.addEventListener('load', resolve));
  document.body.append(frame);
  await loaded;
  // The bus ignores the repeated subscription from the second test on, so `heard` is still called
  // once for each publish.
  MessageBus.subscribe('Y', 'test', heard, heard);
});

afterEach(() => {
  proxy.destroy();
  frame.remove();
  vi.clearAllMocks();
});

test('a frame joins the bus, hears what it subscribed to, and publishes', async () => {
  const handshake = await join({ window: inFrame() });
  const { uid } = handshake;
  expect(handshake).toEqual({
    action: 'handshake',
    name: 'f1',
    uid: expect.stringMatching(/./),
    parentLocation: location.origin,
    data: {},
  });

  // Towards the bridge the event name sits inside `data`; in the message back it stands beside
  // `data`.
  inFrame().say({ action: 'subscribe', name: 'f1', uid, data: { eventname: 'X' } });
  await settled();
  MessageBus.publish('X', { n: 1 });
  const published = { action: 'publish', name: 'f1', uid, eventname: 'X', data: { n: 1 } };
  expect(await receive(2)).toEqual(published);
  // A function cannot be cloned into the frame, so this message arrives as JSON text, in which
  // `run` is missing.
  MessageBus.publish('X', { n: 1, run: () => {} });
  expect(JSON.parse((await receive(3)) as never)).toEqual(published);

  // Text is accepted from the frame as well. Without `eventdata`, subscribers get an empty object.
  inFrame().say(JSON.stringify({ action: 'publish', name: 'f1', uid, data: { eventname: 'Y' } }));
  await vi.waitFor(() => expect(heard).toHaveBeenCalledExactlyOnceWith({}, 'Y'));

  inFrame().say({ action: 'unsubscribe', name: 'f1', uid, data: { eventname: 'X' } });
  await settled();
  MessageBus.publish('X', {});
  await settled();
  // The handshake reply and two published events make three; the publish after unsubscribing adds
  // none.
  expect(inFrame().received).toHaveLength(3);
});

test('messages that fail a check reach nobody', async () => {
  const { uid } = await join();
  const publish = { action: 'publish', name: 'f1', uid, data: { eventname: 'Y' } };
  // `publish` unchanged would reach `heard`, so each variant tests what it changes: in the first,
  // only the stale uid stops it.
  for (const message of [
    { ...publish, uid: 'stale' },
    { ...publish, name: 'f2' },
    { ...publish, action: undefined },
    { ...publish, data: undefined },
    { ...publish, action: 'subscribe', data: null },
    '{broken',
    [publish],
  ]) {
    inFrame().say(message);
  }
  // Origin and content are right here, but the sender is the test page itself and not the frame.
  postMessage(publish, '*');
  // The reverse case: the right window with an origin other than the one the handshake set. The
  // event is made by hand because the real frame cannot post from another origin.
  const elsewhere = { data: publish, source: inFrame(), origin: 'https://frames.example' };
  dispatchEvent(new MessageEvent('message', elsewhere));
  await settled();
  expect(heard).not.toHaveBeenCalled();
});

test('a frame that loads again has no subscriptions left; a destroyed bridge is silent', async () => {
  const { uid } = await join();
  inFrame().say({ action: 'subscribe', name: 'f1', uid, data: { eventname: 'X' } });
  // Stands for a reload. It is answered, and it drops the subscription, so the publish below sends
  // nothing.
  inFrame().say({ action: 'handshake' });
  await receive(2);
  MessageBus.publish('X', {});
  // Subscribes again so that `destroy` has something to undo. The final count of two is the two
  // handshake replies.
  inFrame().say({ action: 'subscribe', name: 'f1', uid, data: { eventname: 'X' } });
  await settled();
  proxy.destroy();
  MessageBus.publish('X', {});
  inFrame().say({ action: 'handshake' });
  await settled();
  expect(inFrame().received).toHaveLength(2);
});

test('with an expected origin, a handshake from another one is ignored', async () => {
  // Does not use `join`, which would wait for a reply that must not come.
  proxy = new MessageBusProxy({ windowName: 'f1', domainUrl: 'https://frames.example' });
  inFrame().say({ action: 'handshake' });
  await settled();
  expect(inFrame().received).toEqual([]);
});
