// The browser may have kept this page, while a new build has replaced the files that it names. Then the page comes anew,
// if the present one names others. Whoever else waits for its files hears of them after that.
{
  let missing;
  const noteMissing = ({ target }) => {
    const address = target.getAttribute?.('src') ?? target.getAttribute?.('href');
    if (address?.startsWith('fulfilment/module/shared/')) missing = address;
  };
  addEventListener('error', noteMissing, true);
  addEventListener('DOMContentLoaded', async (event) => {
    removeEventListener('error', noteMissing, true);
    const address = missing;
    if (!address) return;
    missing = undefined;
    event.stopImmediatePropagation();
    const answer = await fetch(location.href, { cache: 'no-cache' }).catch(() => {});
    const present = answer?.ok ? await answer.text() : address;
    if (present.includes(address)) dispatchEvent(new Event('DOMContentLoaded'));
    else location.reload();
  });
}
