import { whenReady } from '../core/startup/ready';

whenReady(() => {
  const content = document.querySelector('#CONTENT_DIV');
  if (content) content.textContent = 'The core is ready.';
});
