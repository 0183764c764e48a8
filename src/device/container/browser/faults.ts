/*
 * Wraps an object in a proxy that reads the stored faults at each property access and replaces a
 * function named there by one that answers late, fails or stays silent. While the proxy descends,
 * the path grows, so that "files.resolve" reaches a member of a member.
 */
import { isFunction } from '#core/values/kinds';
import { type Fault, later, readPhone } from './phoneData';

const lateness = 20_000;

type Callback = (answer?: unknown) => void;
type Call = (...given: unknown[]) => unknown;

const isCallback = (value: unknown): value is Callback => isFunction(value);

const faulty =
  (fault: Fault, call: Call): Call =>
  (...given) => {
    const late = (callback: Callback) => (answer: unknown) =>
      setTimeout(callback, lateness, answer);
    if (fault === 'late') return call(...given.map((one) => (isCallback(one) ? late(one) : one)));
    // The second function among the arguments counts as the failure callback. A call with fewer
    // gets no answer when refused, and 'lost' calls nothing back.
    const [, fail] = given.filter(isCallback);
    if (fault === 'refused') later(() => fail?.(new Error('The phone has refused the call.')));
  };

/** Lets tests see what the app does if the phone fails. The phone's data names the calls. */
export const withFaults = <Part extends object>(part: Part, path = ''): Part =>
  new Proxy(part, {
    get(target, key, receiver) {
      const member = Reflect.get(target, key, receiver);
      const name = path + String(key);
      const faults = readPhone('faults');
      if (faults[name]) return faulty(faults[name], member as Call);
      // The dot keeps a member "file" from matching "files.resolve".
      const holdsOne = Object.keys(faults).some((one) => one.startsWith(`${name}.`));
      return holdsOne ? withFaults(member as object, `${name}.`) : member;
    },
  });
