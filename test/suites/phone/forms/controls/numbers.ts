import { type Controls, typed } from './control';

export const controls: Controls = {
  'wux-amountfield': typed,
  'wux-ratefield': typed,
  'wux-datefield': typed,
};
