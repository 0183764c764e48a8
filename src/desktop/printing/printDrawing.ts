const features = 'left=0,top=0,width=500,height=500,toolbar=0,scrollbars=0,status=0';

/** Resolves when a style sheet has loaded or failed, since the page can also be printed without it. */
const isSettled = (sheet: Element): Promise<unknown> =>
  new Promise((settle) => {
    sheet.addEventListener('load', settle);
    sheet.addEventListener('error', settle);
  });

/** Prints the content of an element, in a small browser window with the styles of this page. */
export async function printDrawing(drawing: Element): Promise<void> {
  const page = window.open('', '', features);
  if (!page) return;
  const { head, body, documentElement } = page.document;
  const { dir, lang } = document.documentElement;
  Object.assign(documentElement, { dir, lang });
  const styles = document.querySelectorAll('link[rel="stylesheet"], style');
  const copies = [...styles].map((style) => style.cloneNode(true) as Element);
  const sheets = copies.filter((copy) => copy.matches('link')).map(isSettled);
  head.append(...copies);
  body.append(...[...drawing.childNodes].map((node) => node.cloneNode(true)));
  await Promise.all(sheets);
  page.focus();
  page.print();
  page.close();
}
