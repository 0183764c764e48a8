// This stands in the page itself, because it has to work when the page's files do not come.
{
  const tellUnlessStarted = () => {
    // A text that has come later may have the same id.
    const notice = document.querySelector('body > #START_FAILURE');
    if (!notice || notice.open) return;
    notice.addEventListener('click', ({ target }) => target.matches('button') && notice.close());
    notice.addEventListener('close', () => location.reload());
    notice.showModal();
    // The web view draws nothing while it waits for a style sheet.
    stop();
  };
  addEventListener('DOMContentLoaded', tellUnlessStarted);
  setTimeout(tellUnlessStarted, 60000);
}
