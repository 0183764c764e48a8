import type { Owner } from '#core/components/lifetime';
import { elementNamed } from '../markup/controls';

/** A form is drawn off the page, so the page itself does not know all ids that are in use. */
const taken = new Set<string>();
let count = 0;

function claim(wanted: string): string {
  let id = wanted;
  while (taken.has(id) || elementNamed(id)) id = `${wanted}_${++count}`;
  taken.add(id);
  return id;
}

/** Gives a component ids that are unique on the page, and frees them when it ends. */
export class PageIds {
  private readonly given = new Map<string, string>();
  private hasEnded = false;

  constructor(owner: Owner) {
    owner.own(() => {
      this.hasEnded = true;
      for (const id of this.given.values()) taken.delete(id);
    });
  }

  /** The first caller gets the id itself. Later ones get it with a number, which never changes. */
  of(wanted: string): string {
    const known = this.given.get(wanted);
    if (known !== undefined || this.hasEnded) return known ?? wanted;
    const id = claim(wanted);
    this.given.set(wanted, id);
    return id;
  }

  /** Gives each entry of a list a unique id, also where several want the same one. */
  ofEach(wanted: string[]): string[] {
    const ids = new Set<string>();
    for (const [index, one] of wanted.entries()) {
      let id = this.of(one);
      while (ids.has(id)) id = this.of(`${id}_${index}`);
      ids.add(id);
    }
    return [...ids];
  }
}
