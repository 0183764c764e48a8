import { LOGGER } from '../log/logger';
import { constructOn, objectFor } from './construction';
import { copyOperations, extend, machinery } from './extend';

// Screens written for the factory carry no types: their members are known only at run time.
// biome-ignore lint/suspicious/noExplicitAny: see above
type Untyped = any;

export interface FactoryClass {
  new (...given: Untyped[]): Untyped;
  /** The parent, to be called as `X.$super.call(this, …)`. */
  $super: Untyped;
  /** Holds the parent's operations. */
  $superp: Untyped;
  /** These callbacks run for the class and for every later subclass. Those of parents run first. */
  $ready: Ready[];
  [member: string]: Untyped;
}

type Ready = (this: FactoryClass, made: FactoryClass, members: MemberTable) => void;

type Parent = (new (...given: Untyped[]) => Untyped) & { $ready?: Ready[] };

export interface MemberTable {
  /** Adds the members to the class itself. */
  $singleton?: boolean;
  /** Members of the class, not of its instances. */
  $statics?: object;
  /** Members of the class that cannot be changed. */
  $const?: object;
  $ready?: Ready;
  [member: string]: Untyped;
}

declare global {
  var Class: typeof makeClass;
}

const directives = { ...machinery, $singleton: true, $statics: true, $const: true };

/**
 * A TypeScript class cannot be called. This function runs its constructor on an existing object
 * instead.
 */
const callable = (parent: Parent) =>
  new Proxy(parent, { apply: (_, object, given) => constructOn(object, parent, given) });

/**
 * Makes a class from a table of members. The parent and the mixins are optional. Only screens
 * written for this function use it: our own code writes TypeScript classes.
 */
function makeClass(members: MemberTable): FactoryClass;
function makeClass(parent: object, members: MemberTable): FactoryClass;
function makeClass(parent: object, mixins: object, members: MemberTable): FactoryClass;
function makeClass(...given: object[]): FactoryClass {
  const members = given.at(-1) as MemberTable;
  const [parent, ...mixins] = given.slice(0, -1).flat() as Parent[];
  if (given.length > 1 && !parent) LOGGER.error('This class lacks its parent:', members);
  const $super = parent && callable(parent);
  const construct = Object.hasOwn(members, 'constructor') ? members.constructor : $super;

  const made = function (this: object, ...args: unknown[]) {
    const object = objectFor(new.target) ?? this;
    construct?.apply(object, args);
    return object;
  } as unknown as FactoryClass;

  if (parent) {
    Object.setPrototypeOf(made, parent);
    Object.setPrototypeOf(made.prototype, parent.prototype);
  }
  made.$super = $super;
  made.$superp = parent?.prototype;
  extend(made, mixins);
  copyOperations(made.prototype, members, directives);

  if (members.$singleton) copyOperations(made, made.prototype, machinery);
  Object.defineProperties(made, Object.getOwnPropertyDescriptors(members.$statics ?? {}));
  for (const [name, value] of Object.entries(members.$const ?? {})) {
    Object.defineProperty(made, name, { value: Object.freeze(value), enumerable: true });
  }

  made.$ready = [...(parent?.$ready ?? []), ...(members.$ready ? [members.$ready] : [])];
  for (const ready of made.$ready) ready.call(made, made, members);
  return made;
}

export { makeClass as Class };

globalThis.Class = makeClass;
