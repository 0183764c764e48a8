import './logo.css';

/** Makes the logo, which opens the first screen. */
export function createLogo(): HTMLElement {
  const link = document.createElement('a');
  const logo = document.createElement('img');
  link.href = './VQ_Home.jsp';
  Object.assign(logo, { className: 'cardlogo', src: 'pictures/logo.svg', alt: 'Zav' });
  link.append(logo);
  return link;
}
