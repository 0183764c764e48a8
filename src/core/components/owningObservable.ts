import { Observable } from '../events/observable';
import { Lifetime, type Owner } from './lifetime';

/** The lifetimes are stored here because a destroyed component loses all its members. */
const lifetimes = new WeakMap<Observable, Lifetime>();

function lifetimeOf(owner: Observable): Lifetime {
  const lifetime = lifetimes.get(owner) ?? new Lifetime();
  lifetimes.set(owner, lifetime);
  return lifetime;
}

/** An observable that owns what it has opened. Its `destroy` closes all of that with `endOwned`. */
export class OwningObservable extends Observable implements Owner {
  get hasEnded(): boolean {
    return lifetimeOf(this).hasEnded;
  }

  own(cleanUp: () => void): void {
    lifetimeOf(this).own(cleanUp);
  }

  whileAlive<Given extends unknown[]>(callback: (...given: Given) => void) {
    return lifetimeOf(this).whileAlive(callback);
  }

  protected endOwned(): void {
    lifetimeOf(this).end();
  }
}
