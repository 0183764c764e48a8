import { type Controls, typed } from './control';

export const controls: Controls = {
  'wux-textfield': typed,
  'wux-textarea': typed,
  'wux-passwordfield': typed,
  'wux-hidden': { shown: typed.shown },
};
