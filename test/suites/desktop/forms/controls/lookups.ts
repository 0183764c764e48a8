import { type Controls, typed } from '../../../forms/fields/control';

/** A lookup that only consists of a button shows no value. */
export const controls: Controls = {
  'wux-editablelookup': typed,
};
