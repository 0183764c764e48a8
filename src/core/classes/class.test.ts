/*
 * Checks the class factory by building small class trees and looking at what their instances and
 * the classes themselves end up with. The trees mix factory classes with TypeScript classes in
 * both directions, since a factory class has its object before the parent's constructor runs, and
 * both must end up working on that one object. The remaining tests cover mixins, members of the
 * class itself and the `$ready` callbacks.
 */
import { expect, it, vi } from 'vitest';
import { Component } from '../components/component';
import { CoreEvent } from '../events/coreEvent';
import { Observable } from '../events/observable';
import { LOGGER } from '../log/logger';
import { Class } from './class';

it('builds classes on a TypeScript class, each calling its parent', () => {
  const A = Class(Component, {
    initialize() {
      this.n = 1;
    },
    hi() {
      return `A${this.x}`;
    },
  });
  const B = Class(A, {
    constructor(config: object) {
      // `$super` is a proxy that can be called without `new`. The call climbs through A to
      // Component, whose constructor applies the config and then runs `initialize` on the same
      // object, so both `x` and `n` are set when it returns.
      B.$super.call(this, config);
    },
    hi() {
      return `B${B.$superp.hi.call(this)}`;
    },
  });
  const b = new B({ x: 5 });
  expect(b).toBeInstanceOf(Component);
  expect([b.n, b.hi(), b.getItem(0)]).toEqual([1, 'BA5', undefined]);
});

it('tells in the log that a parent is misspelt or not loaded yet', () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // With the table as the sole argument, no parent was asked for, so nothing is logged. An
  // undefined first argument still counts as given, and that is what gives a misspelt name away.
  Class({ hi: () => 1 });
  expect(error).not.toHaveBeenCalled();
  const members = { hi: () => 1 };
  Class(undefined as never, members);
  expect(error).toHaveBeenCalledWith(expect.any(String), members);
  error.mockRestore();
});

/** Its root takes the object of the class factory. */
class Shelf extends Observable {
  readonly books: string[] = [];
  constructor(private readonly size: number) {
    super();
    // The listener cuts the list back to `size`. It captures `this` after `super()`, so it works
    // on the factory's object only if the root has returned that one.
    this.on('added', () => this.books.splice(this.size));
  }
  add(book: string) {
    this.books.push(book);
    this.raiseEvent('added');
  }
}

/** It makes an object of its own, and keeps that in a callback. */
class Pile {
  books: string[] = [];
  /**
   * This arrow function stays bound to the object that `Pile` made for itself. Its fields are
   * moved to the factory's object afterwards, and the emptied one passes reads and writes on, so
   * the new array assigned here still lands where `add` looks for it.
   */
  private readonly trim = () => {
    this.books = this.books.slice(0, this.size);
  };
  constructor(private readonly size: number) {}
  add(book: string) {
    this.books.push(book);
    this.trim();
  }
}

it.each([
  ['an observable', Shelf],
  ['a class without a parent', Pile],
])('a subclass of %s has its fields, and keeps what was set before them', (_, Parent) => {
  const Own = Class(Parent, {
    constructor(size: number) {
      // Set before the parent's constructor runs, so it shows that moving the parent's fields over
      // leaves earlier members alone.
      this.owner = 'Asha';
      Own.$super.call(this, size);
      this.add('A');
    },
    // Operations are copied as property descriptors, so this stays a getter and is computed on the
    // instance at each read.
    get label() {
      return `${this.owner}: ${this.books}`;
    },
  });
  const Grown = Class(Own, {
    add(book: string) {
      Grown.$superp.add.call(this, `${book}!`);
    },
  });
  // With size 1, "A" stays and "B" and "C" are cut off. With size 2, the inherited constructor
  // already calls the overriding `add`, so the list starts with "A!", takes "B!" and loses "C!".
  const [own, grown] = [new Own(1), new Grown(2)];
  for (const shelf of [own, grown]) for (const book of 'BC') shelf.add(book);
  expect([own.label, grown.label]).toEqual(['Asha: A', 'Asha: A!,B!']);
  expect(grown).toBeInstanceOf(Parent);
});

it('makes classes that a TypeScript class extends, and that class has heirs of its own', () => {
  const Made = Class(Observable, {
    constructor(name: string) {
      Made.$super.call(this);
      this.name = name;
    },
  });
  class Written extends Made {
    greet() {
      return `I am ${this.name}`;
    }
  }
  const Heir = Class(Written, {});
  for (const one of [new Written('W'), new Heir('W')]) {
    expect(one.greet()).toBe('I am W');
    expect(one.listeners).toEqual({});
  }
});

it('serves a class without a constructor of its own on the event class', () => {
  // The empty table inherits a `constructor` from `Object.prototype`. The factory accepts just an
  // own one, and therefore falls back to the constructor of the parent.
  const event = new (Class(CoreEvent, {}))();
  event.on('x', () => 7);
  expect(event.raiseEvent('x')).toEqual([7]);
});

it('mixes in the operations of further parents, of which the first one wins', () => {
  class Walker {
    move() {
      return 'walks';
    }
    rest() {
      return 'sits';
    }
  }
  const swimmer = { move: () => 'swims', dive: () => 'dives' };
  // Mixins are copied from last to first, so `move` of `Walker` overwrites that of `swimmer`. The
  // table's own members come after them, which is why `rest` gives "floats".
  const Duck = Class(Observable, [Walker, swimmer], { rest: () => 'floats' });
  const duck = new Duck();
  expect([duck.move(), duck.dive(), duck.rest()]).toEqual(['walks', 'dives', 'floats']);
  expect(duck.constructor).toBe(Duck);
  expect(duck.listeners).toEqual({});
});

it('puts singletons, statics and constants on the class', () => {
  const Service = Class(Observable, {
    $singleton: true,
    $statics: { name: 'service' },
    $const: { LEVELS: ['low'] },
    ask() {
      return this.raiseEvent('asked')[0];
    },
  });
  Service.on('asked', () => 'heard');
  expect([Service.ask(), Service.name]).toEqual(['heard', 'service']);
  // The array is frozen, so `push` throws. The property is also not writable, so the assignment
  // below throws in strict mode.
  expect(() => Service.LEVELS.push('high')).toThrow();
  expect(() => {
    Service.LEVELS = [];
  }).toThrow();
});

it('runs $ready for the class and every later subclass', () => {
  const $ready = vi.fn();
  const A = Class({ $ready });
  const B = Class(Class(A, {}), { $ready: vi.fn() });
  // The class in the middle has no callback of its own but inherits the list, and passes it on to
  // B. It is reached here as the prototype of B, because the factory links each class to its
  // parent.
  expect($ready.mock.contexts).toEqual([A, Object.getPrototypeOf(B), B]);
});
