// The browser may have kept this page, while a new build has replaced the files that it names. Then the page comes anew,
// once. Whoever else waits for its files hears of them after that.
{
  const [{ type }] = performance.getEntriesByType('navigation');
  let isIncomplete = false;
  const noteMissing = ({ target }) => {
    isIncomplete ||= target !== window && target.matches('script, link');
  };
  addEventListener('error', noteMissing, true);
  addEventListener('load', async (event) => {
    removeEventListener('error', noteMissing, true);
    if (!isIncomplete || type === 'reload') return;
    isIncomplete = false;
    event.stopImmediatePropagation();
    const answer = await fetch(location.href, { cache: 'no-cache' }).catch(() => {});
    if (answer?.ok) location.reload();
    else dispatchEvent(new Event('load'));
  });
}
