import { html } from '../../core/transport/page';

/**
 * Lets the form of a page go out only once. After a second press, the user would read why the repetition was refused,
 * and not that the first one has succeeded. A page to which the user comes back can send its form again.
 */
export const sendOnce = html`<script>
let isSent = false;
addEventListener('submit', (event) => {
  if (isSent) event.preventDefault();
  isSent = true;
});
addEventListener('pageshow', ({ persisted }) => {
  if (persisted) isSent = false;
});
</script>`;
