// biome-ignore lint/suspicious/noExplicitAny: A constructor is only passed on.
type Constructor = new (...given: any[]) => object;

/** The objects on which constructors run, by the `new.target` that stands for each. */
const objects = new WeakMap<object, object>();

/** Returns the object that a constructor has to use in place of a new one, if there is one. */
export const objectFor = (target: object | undefined): object | undefined =>
  target && objects.get(target);

/**
 * The class factory has its object before it calls the constructor of a parent. Classes that extend
 * this one run their constructors on that very object.
 */
export class Root {
  constructor() {
    // biome-ignore lint/correctness/noConstructorReturn: see above
    return objectFor(new.target) ?? this;
  }
}

/**
 * Runs the constructor of a class on an existing object. Only classes that extend `Root` take it.
 * Any other makes an object of its own and may keep that, for example in a callback. So it becomes
 * an empty one that passes on to ours.
 */
export function constructOn(object: object, Parent: Constructor, given: unknown[]): void {
  function target() {}
  target.prototype = new Proxy(object, {
    set: (_, name, value) => Reflect.set(object, name, value),
  });
  objects.set(target, object);
  const made = Reflect.construct(Parent, given, target);
  if (made === object) return;
  Object.defineProperties(object, Object.getOwnPropertyDescriptors(made));
  for (const name of Reflect.ownKeys(made)) Reflect.deleteProperty(made, name);
}
