import { type Controls, typed } from './control';

export const controls: Controls = {
  'wux-textfield': typed,
};
