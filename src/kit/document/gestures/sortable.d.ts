// The core build comes without types of its own.
declare module 'sortablejs/modular/sortable.core.esm.js' {
  import Sortable from 'sortablejs';

  export const AutoScroll: typeof Sortable.AutoScroll;
  export default Sortable;
}
