// The browser may have kept this page, while a new build has replaced the files that it names. Then the page comes anew,
// once. Whoever else waits for its files hears of them after that.
{
  let isIncomplete = false;
  const noteMissing = ({ target }) => {
    isIncomplete ||= target !== window && target.matches('script, link[rel="stylesheet"]');
  };
  addEventListener('error', noteMissing, true);
  addEventListener('load', async (event) => {
    removeEventListener('error', noteMissing, true);
    const isReload = performance.getEntriesByType('navigation')[0]?.type === 'reload';
    if (!isIncomplete || isReload) return;
    isIncomplete = false;
    event.stopImmediatePropagation();
    const answer = await fetch(location.href, { cache: 'no-cache' }).catch(() => {});
    if (answer?.ok) location.reload();
    else dispatchEvent(new Event('load'));
  });
}
