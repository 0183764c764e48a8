import { type Controls, typed } from '../../../forms/fields/control';

export const controls: Controls = {
  'wux-datefield': typed,
};
