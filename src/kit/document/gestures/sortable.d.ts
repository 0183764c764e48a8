// The library's core build has no types.
declare module 'sortablejs/modular/sortable.core.esm.js' {
  import Sortable from 'sortablejs';

  export const AutoScroll: typeof Sortable.AutoScroll;
  export default Sortable;
}
