// This stands in the page itself, because it has to work when the page's files do not come.
{
  const tellUnlessStarted = (event) => {
    // A text that has come later may have the same id.
    const notice = document.querySelector('body > #START_FAILURE, #CONTENT_DIV > #START_FAILURE');
    if (!notice || notice.open) return;
    // On another firm's page, the script may have this attribute and still be on its way.
    if (event && document.querySelector('script[type="module"][async]')) return;
    notice.addEventListener('click', ({ target }) => target.matches('button') && notice.close());
    notice.addEventListener('close', () => {
      // Another firm's page may have come in answer to an order, which the browser would send again with the reload.
      history.replaceState(history.state, '');
      location.reload();
    });
    // Web pages may stand within a page of another firm, which stays in use.
    if (notice.matches('#CONTENT_DIV > *')) notice.open = true;
    else notice.showModal();
    // The web view draws nothing while it waits for a style sheet.
    if (!event) stop();
  };
  addEventListener('DOMContentLoaded', tellUnlessStarted);
  setTimeout(tellUnlessStarted, 60000);
}
