import { beforeEach } from 'vitest';

// The phone's windows are in the foot of the page, which each of the app's own pages has.
beforeEach(() => {
  if (document.querySelector('#FOOTER_DIV')) return;
  document.body.append(Object.assign(document.createElement('div'), { id: 'FOOTER_DIV' }));
});
