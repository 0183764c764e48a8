/*
 * Runs the app's web pages inside a page that also carries another firm's markup, styles and
 * scripts, and checks that neither side disturbs the other. openWithin is the usual way in: it
 * starts the app with the desk data, puts the markup into the next load of VQWeb.html, goes to a
 * workspace and waits for a first widget. A change to the page holds for one load only, so a test
 * that wants another one registers it first and reloads afterwards. From there the tests act as
 * the user or as the firm's script, and read the result from the page, its history, the browser's
 * questions or the requests at the server.
 */
import { createRequire } from 'node:module';
import type { Page, Route } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { openApp } from '../app';
import { historyButtons } from '../historyButtons';
import { desk } from '../marketStage';

/** Lets the page of the app have another firm's markup above the app when it loads next. */
async function standWithin(page: Page, markup: string): Promise<void> {
  // A string pattern replaces only the first match, so the markup goes in once, right before the
  // first header. Tags that the markup leaves open stay open in the parser, and several tests use
  // this to have the whole app lie within a dialog, form or box of the firm's. As the second
  // argument is a replacement pattern, a dollar sign followed by an ampersand or a quote in the
  // markup would be expanded.
  await changePage(page, (body) => body.replace('<header', `${markup}<header`));
}

/**
 * Passes the next answer for VQWeb.html through the given function. The route drops out after one
 * use, so later loads get the page as the server sends it, unless a test calls this again.
 */
async function changePage(page: Page, change: (body: string) => string): Promise<void> {
  const answer = async (route: Route) => {
    // The real answer is fetched first and only its body is exchanged, so status and headers stay
    // those of the server.
    const response = await route.fetch();
    await route.fulfill({ response, body: change(await response.text()) });
  };
  // The test may end while the page is on its way once more.
  await page.route('**/VQWeb.html', answer, { times: 1 });
}

/** Opens the web pages within a page of another firm, which has this markup above them. */
async function openWithin(markup: string, workspace = '') {
  const app = await openApp({}, desk);
  // Registered before the first navigation, so the app is closed even if the start below fails.
  onTestFinished(app.close);
  const { page } = app;
  // Has to come before the start, since the route only changes a load that begins after it.
  await standWithin(page, markup);
  // An empty workspace stays an empty string here, so no hash is added and the app chooses its
  // first screen; 'LISTS_WS' would give '#WORKSPACE_ID=LISTS_WS'.
  await app.startAtHome({}, workspace && `#WORKSPACE_ID=${workspace}`, 'web1');
  // The tests act right after this, so the page must have drawn at least one widget by then.
  await page.locator('.web-widget').first().waitFor();
  return app;
}

it('the firm keeps its jQuery, whose plug-ins its own scripts need', async () => {
  const { page, errors } = await openWithin(
    "<script>globalThis.$ = globalThis.jQuery = { version: 'own' }</script>",
  );
  expect(await page.evaluate('[$.version, jQuery.version]')).toEqual(['own', 'own']);
  expect(errors).toEqual([]);
});

it("the app's requests don't leave the firm's page covered by its own notice to wait", async () => {
  // A modal dialog makes the rest of its page inert. If the notice were still open after the app's
  // requests, the click on the tab below would run into its timeout.
  const { page, atRest } = await openWithin(`<dialog>Please wait</dialog>
    <script>
      const notice = document.querySelector('dialog');
      document.addEventListener('ajaxStart', () => notice.open || notice.showModal());
      document.addEventListener('ajaxStop', () => notice.close());
    </script>`);
  // Waits until the requests of the start are over, as the notice may rightly be open during them.
  await atRest();
  await page.locator('.subNav').getByRole('link', { name: 'Lists' }).click({ timeout: 5000 });
  await page.waitForURL('**WORKSPACE_ID=LISTS_WS**');
});

it("the app starts although a frame of the firm's page never comes", async () => {
  const { page } = await openWithin('');
  // A handler that neither answers nor continues leaves the request pending, so the frame keeps
  // the load event of the page from coming.
  await page.route('**/map', () => {});
  await standWithin(page, '<iframe src="/map"></iframe>');
  // By default a reload waits for the load event, which can't come here, so this one only waits
  // until the new page has begun.
  await page.reload({ waitUntil: 'commit' });
  await page.locator('.web-widget').first().waitFor();
  // Proves that the frame was still pending when the widget appeared: after the load event the
  // state would be 'complete'.
  expect(await page.evaluate('document.readyState')).toBe('interactive');
});

it("the app starts although the firm's page loads its script asynchronously and has been read before", async () => {
  const { page } = await openWithin('');
  // The lookahead finds the tag of the app's module script without consuming its attributes, so
  // '<script type="module" …' becomes '<script async type="module" …'. A module script otherwise
  // waits for the page to be parsed and runs before DOMContentLoaded.
  await changePage(page, (body) =>
    body.replace(/<script (?=type="module" src="\S+VQWeb)/, '$&async '),
  );
  // Stays undefined if the route below is not used, and the last line then fails too, instead of
  // passing without a check.
  let isToldFailed: boolean | undefined;
  await page.route('**/VQWeb-*.js', async (route) => {
    // This time is 0 until the handlers of DOMContentLoaded have ended, and 0 counts as not yet.
    // The script is thus held back until the page has been read.
    await page.waitForFunction('performance.timing.domContentLoadedEventEnd');
    // Looked up while the script is still on its way: a slow script must not be reported as a
    // failed one.
    isToldFailed = await page.getByText('The app could not start.').isVisible();
    await route.continue();
  });
  await page.reload({ waitUntil: 'commit' });
  await page.locator('.web-widget').first().waitFor();
  expect(isToldFailed).toBe(false);
});

it.each(['VQWeb', 'VQ_METADATA_LOADER'])(
  "without its file %s, the app can't start, but the comment on the firm's page can be written",
  async (name) => {
    // The app starts properly first; the markup and the failing file only take effect at the
    // reload below.
    const { page } = await openWithin('');
    await standWithin(page, '<textarea aria-label="Comment"></textarea>');
    await page.route(`**/${name}-*.js`, (route) => route.fulfill({ status: 502 }));
    await page.reload();
    await page.getByText('The app could not start.').waitFor();
    const comment = page.getByRole('textbox', { name: 'Comment' });
    // Playwright clicks only where the element itself would get the press, so this fails if the
    // message of the failed start covers the field.
    await comment.click({ timeout: 2000 });
    await page.keyboard.type('The list of holidays');
    expect(await comment.inputValue()).toBe('The list of holidays');
    // From here on the file can be loaded, so the next try can succeed.
    await page.unroute(`**/${name}-*.js`);
    // The comment has been typed by now, and leaving the page may raise a question of the browser.
    // It is accepted here so that the new try can go on.
    page.on('dialog', (question) => question.accept());
    await page.getByRole('button', { name: 'Try again' }).click();
    await page.locator('.web-widget').first().waitFor();
  },
);

it("if the app can't start on the page that answers an order of the firm's, another try doesn't send that again", async () => {
  const { page } = await openWithin('');
  // A form without an action is sent to the address of its own page, so the answer to the order is
  // the app's page again.
  await standWithin(page, '<form method="post"><button>Order toner</button></form>');
  // Uses up the changed load. The routes that count and fail are set after it, so they only see
  // what the order and the new try ask for.
  await page.reload();
  let orders = 0;
  await page.route('**/VQWeb.html', async (route) => {
    if (route.request().method() === 'POST') orders++;
    // The order is counted but passed on as a GET, so the server answers with the page whatever it
    // makes of a POST to that address.
    await route.fulfill({ response: await route.fetch({ method: 'GET' }) });
  });
  await page.route('**/VQWeb-*.js', (route) => route.fulfill({ status: 502 }));
  await page.getByRole('button', { name: 'Order toner' }).click();
  await page.getByText('The app could not start.').waitFor();
  await page.unroute('**/VQWeb-*.js');
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.locator('.web-widget').first().waitFor();
  // A plain reload of a page that answers a POST would send the form again and make this 2.
  expect(orders).toBe(1);
});

it("the firm's menus open by its own script, and the app leaves them open", async () => {
  // In an inline handler, names are looked up on the element first, so parentNode is the nav
  // around the button.
  const { page } = await openWithin(`<nav class="dropdown">
    <button type="button" class="dropdown-toggle" onclick="parentNode.classList.toggle('open')">
      Account</button></nav>`);
  await page.getByRole('button', { name: 'Account' }).click();
  // If the app also toggled the menu or closed it at the same press, the class would be gone
  // again.
  await page.locator('nav.dropdown.open').waitFor({ timeout: 2000 });
});

it("the firm's scripts get each press of a link without an address, and the user stays on the screen", async () => {
  // The text is only added when the event arrives with its default action not prevented, as
  // scripts of a firm often test for that. The second link also stops the event, so nothing
  // further up in the page gets to see that press in the bubbling phase.
  const { page } = await openWithin(
    `<script>function choose(event) { if (!event.defaultPrevented) event.target.append(' chosen') }</script>
    <a href="#" onclick="choose(event)">Chairs</a>
    <a href="#" onclick="choose(event); event.stopPropagation()">Lamps</a>`,
    'SUPPLIERS_WS',
  );
  // A link to '#' would replace the hash, which holds the workspace. The address is kept to show
  // that both presses left it alone.
  const address = page.url();
  for (const name of ['Chairs', 'Lamps']) {
    await page.getByRole('link', { name }).click();
    await page.getByRole('link', { name: `${name} chosen` }).waitFor({ timeout: 2000 });
  }
  expect(page.url()).toBe(address);
});

it("the firm's own styles say when its menus and drawers show, whatever the app's classes of the same name say", async () => {
  // Each element shares a class name with the app, while the firm's rules want it shown. The nav
  // for example has both 'hidden' and 'wide', and the later rule for 'wide' should win.
  const { page } = await openWithin(`<style>
    .hidden { display: none } @media (min-width: 1px) { .wide { display: flex } }
    .drawer.show { display: flex } .modal, .dropdown-menu { visibility: visible }</style>
    <nav class="hidden wide">Chairs</nav><aside class="drawer show">Cart</aside>
    <ul class="dropdown-menu"></ul><div class="modal"></div><div class="modal in"></div>
    <p class="alert">Closed <b>today</b> at ten</p>`);
  const displayOf = (selector: string) =>
    page.locator(selector).evaluate((element) => getComputedStyle(element).display);
  expect([await displayOf('nav.wide'), await displayOf('aside')]).toEqual(['flex', 'flex']);
  // The sibling selectors start from the firm's nav, so elements of the app with the same classes
  // are left out.
  for (const selector of ['nav ~ ul', 'nav ~ .modal:not(.in)', 'nav ~ .in', 'nav ~ .alert']) {
    expect(await displayOf(selector)).toBe('block');
  }
  // In the app and its windows, the classes override all else.
  const addHidden = (part: Element) =>
    part.insertAdjacentHTML('beforeend', '<p class="hidden" style="display: block">Draft</p>');
  await page.locator('#CONTENT_DIV').evaluate(addHidden);
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('dialog').evaluate(addHidden);
  // Makes sure that both paragraphs were added; otherwise the count of visible ones below would be
  // 0 for the wrong reason.
  expect(await page.getByText('Draft').count()).toBe(2);
  expect(await page.getByText('Draft').filter({ visible: true }).count()).toBe(0);
});

it("the app's windows open in one piece, however the firm hides those that its own scripts haven't opened", async () => {
  // Hides windows in six ways at once: by place, width, visibility, opacity, presses and scale.
  // Undoing only some of them would leave the window unusable. The fixed header and footer are
  // there to be overlapped.
  const { page } = await openWithin(`<style>.modal { position: fixed; top: -100%; width: 0;
    visibility: hidden; opacity: 0; pointer-events: none; transform: scale(0.1) }
    header, footer { position: fixed } header { top: 0 } footer { bottom: 0 }</style>`);
  await page.getByRole('button', { name: 'Log out' }).click();
  const opacityOf = (element: Element) => getComputedStyle(element).opacity;
  expect(await page.locator('.modal').evaluate(opacityOf)).toBe('1');
  const no = page.getByRole('button', { name: 'No', exact: true });
  // Without a box, y would be 0 and pass the next check, but the click at the end still needs a
  // visible button.
  const { y = 0 } = (await no.boundingBox()) ?? {};
  // The button must lie in the upper 70 percent of the screen: with a height of 720, above 504. A
  // window without a known screen size fails, as 0 is not less than 0.
  expect(y).toBeLessThan((page.viewportSize()?.height ?? 0) * 0.7);
  await no.click({ timeout: 2000 });
});

it("boxes and drop-downs can be used where the firm's base styles hide the browser's own, since its scripts draw others", async () => {
  const { page } = await openWithin('', 'FORMS_WS');
  // Rules in a layer lose against unlayered ones, whatever their selectors. The app can thus win
  // here with plain rules, but only if it states these properties at all.
  const styles = `<style>@layer site { select { display: none }
    [type="radio"] { position: absolute; opacity: 0; pointer-events: none } }</style>`;
  // The replacement keeps the matched tag and puts the styles right after it, ahead of all else in
  // the head.
  await changePage(page, (body) => body.replace('<head>', `$&${styles}`));
  await page.reload();
  const isNew = page.getByRole('radio', { name: 'New' });
  await isNew.click({ timeout: 2000 });
  // The click alone wouldn't prove this, because Playwright counts an element with opacity 0 as
  // visible.
  expect(await isNew.evaluate((element) => getComputedStyle(element).opacity)).toBe('1');
  const currency = page.getByRole('combobox', { name: 'Currency' });
  await currency.selectOption('Kuwaiti dinar', { timeout: 2000 });
  // The button in its place shows what the user chooses.
  expect(await page.locator('select[name="CATEGORY"]').isHidden()).toBe(true);
});

it("the app's logo keeps its size where the firm's pictures are as high as their width allows", async () => {
  const { page } = await openWithin('<style>img { max-width: 100%; height: auto }</style>');
  const logo = page.getByRole('img', { name: 'Zav' });
  // Only the size is compared; toMatchObject leaves the place of the picture open.
  expect(await logo.boundingBox()).toMatchObject({ width: 86, height: 32 });
});

it('each list has its own arrow to the next page where the firm places those of its slides', async () => {
  // With these rules, arrows without a positioned box of their own around them would all land in
  // the same spot of the page, one upon the other.
  const { page } = await openWithin(
    '<style>.prev, .next { position: absolute; top: 50% } .next { right: 0 }</style>',
    'LISTS_WS',
  );
  const list = page.locator('.web-widget').first();
  // The click needs the arrow of this very list on top, so an arrow of another list above it would
  // end in a timeout.
  await list.getByRole('link', { name: 'Next page' }).click({ timeout: 2000 });
  await list.locator('.current').getByText('2').waitFor({ timeout: 2000 });
});

it('the text of the main buttons can be read, whatever colour the firm gives its links', async () => {
  const { page } = await openWithin('<style>a { color: navy }</style>', 'SUPPLIERS_WS');
  const save = page.getByRole('button', { name: 'Save', exact: true });
  // The button may be built as a link, and then the firm's rule for links applies to it unless the
  // app's own is stronger.
  expect(await save.evaluate((button) => getComputedStyle(button).color)).toBe(
    'rgb(255, 255, 255)',
  );
});

it("amounts and the titles of forms can be read on the app's white cards where the firm's page is dark with light texts", async () => {
  // Colour is inherited, so each text of the app without a colour of its own turns white here and
  // would vanish on a white card.
  const { page } = await openWithin(
    '<style>body { color: white; background: black }</style>',
    'FORMS_WS',
  );
  await page.getByRole('button', { name: 'Sending' }).click();
  await page.getByRole('button', { name: 'Book a pickup' }).click();
  const title = page.getByRole('dialog').getByRole('heading', { name: 'Book a pickup' });
  // The computed colour includes what is inherited, so the checks needn't know which rule has set
  // it.
  const colourOf = (element: Element) => getComputedStyle(element).color;
  expect(await title.evaluate(colourOf)).not.toBe('rgb(255, 255, 255)');
  expect(await page.locator('.web-widget td').first().evaluate(colourOf)).not.toBe(
    'rgb(255, 255, 255)',
  );
});

it("a window of the firm's stands in front of its own backdrop, and the app's windows still have theirs", async () => {
  const { page } =
    await openWithin(`<style>.modal-backdrop, .call { position: fixed; inset: 0 }</style>
    <div><div class="modal-backdrop"></div>
    <div class="call"><button onclick="parentNode.parentNode.remove()">Call me back</button></div></div>`);
  // Its script removes the box around both, so the one backdrop left for the last check is the
  // app's.
  await page.getByRole('button', { name: 'Call me back' }).click({ timeout: 2000 });
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('dialog').waitFor();
  expect(await page.locator('.modal-backdrop').boundingBox()).toMatchObject({ x: 0, y: 0 });
});

it("a refusal that comes behind a window of the firm's leaves the keys to that, and is read afterwards", async () => {
  // A manual popover stays open at Escape and at presses outside, so only its own button closes
  // it.
  const { page } = await openWithin(`<div role="dialog" aria-label="Leave" popover="manual">
    <input aria-label="Deputy"><button onclick="parentNode.hidePopover()">Not now</button></div>`);
  const firms = page.getByRole('dialog', { name: 'Leave' });
  // Showing it as a popover puts it into the top layer, above everything that only has a z-index.
  await page.locator('[popover]').evaluate((element: HTMLElement) => element.showPopover());
  await firms.getByRole('textbox').click();
  // Comes from a script, as a late answer would, while the user is typing elsewhere.
  await page.evaluate("new vq.Dialog({ title: 'Refused', message: 'No van is free.' }).show()");
  await page.keyboard.type('Meera');
  expect(await firms.getByRole('textbox').inputValue()).toBe('Meera');
  // The refusal hasn't been seen yet, so this key must not close it. If it did, the dialog would
  // be missing at the end.
  await page.keyboard.press('Escape');
  await firms.getByRole('button').click();
  const refusal = page.getByRole('dialog', { name: 'Refused' });
  // The focus moves some time after the firm's window has closed, hence the poll.
  await expect.poll(() => refusal.evaluate((one) => one === document.activeElement)).toBe(true);
});

it("a message that comes behind the firm's sign of loading has the focus", async () => {
  // It covers the whole screen like a window, but holds nothing to type in or to press, so there
  // is no reason to leave the focus to it.
  const { page } = await openWithin(
    '<p class="loading" style="position: fixed; inset: 0; z-index: 9000"></p>',
  );
  await page.evaluate("new vq.Dialog({ title: 'Booked', message: 'The van comes.' }).show()");
  await page.locator('.loading').evaluate((element) => element.remove());
  // Goes to whatever has the focus, so the message is only closed if it got the focus although it
  // was covered when it opened.
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached', timeout: 2000 });
});

it('on a long page whose body the firm has moved as it fades in, a window opens where the user is', async () => {
  // With the fill mode 'both', the animation keeps its hold on transform after its end. The body
  // then stays the frame of reference for fixed elements in it, so a window centred there would
  // sit in the middle of 5000 pixels instead of the screen.
  const { page } = await openWithin(`<style>
    @keyframes rise { from { transform: translateY(9px) } to { transform: none } }
    body { animation: rise 0.1s both }</style><p style="height: 5000px"></p>`);
  const { height = 0 } = page.viewportSize() ?? {};
  for (const scrolled of [0, 3000]) {
    await page.evaluate(`scrollTo(0, ${scrolled}); new vq.Dialog({ message: 'Booked' }).show()`);
    const { y = 0 } = (await page.getByText('Booked').boundingBox()) ?? {};
    // The text must lie within 100 pixels of the middle of the screen: with a height of 720,
    // between 260 and 460. The box is measured from the visible top, so both scroll positions can
    // use the same limits.
    expect(Math.abs(y - height / 2)).toBeLessThan(100);
    // Closes the window before the next round, which would otherwise find two of them.
    await page.keyboard.press('Escape');
  }
});

it.each([
  ['at once', ''],
  ['a moment later', 'await null;'],
])(
  "a sign-on that is an element of the firm's own and shows %s has the focus over a window of the app",
  async (_when, pause) => {
    // The pause is written into the script: without it the box is shown during the change of the
    // attribute, with 'await null' only in a later microtask. In the second case, whoever looks at
    // the moment of the change still finds the box hidden. The script asks for the focus one frame
    // later.
    const { page } = await openWithin(`<script>
      customElements.define('firm-sign-on', class extends HTMLElement {
        static observedAttributes = ['open'];
        connectedCallback() {
          this.attachShadow({ mode: 'open' }).innerHTML =
            '<p hidden style="position: fixed; inset: 0; z-index: 9000"><input type="password">';
        }
        async attributeChangedCallback() {
          const box = this.shadowRoot.querySelector('p');
          ${pause}
          box.hidden = false;
          requestAnimationFrame(() => box.firstChild.focus());
        }
      })</script><firm-sign-on></firm-sign-on>`);
    await page.getByRole('button', { name: 'Log out' }).click();
    await page.getByRole('dialog').waitFor();
    const signOn = page.locator('firm-sign-on');
    // Only the attribute of the host changes in the document; the box that appears is inside its
    // shadow tree.
    await signOn.evaluate((element) => element.toggleAttribute('open'));
    // While a field in a shadow tree has the focus, document.activeElement names the host, so the
    // comparison is with that.
    const hasFocus = () => signOn.evaluate((element) => element === document.activeElement);
    await expect.poll(hasFocus).toBe(true);
    await page.keyboard.type('secret');
    // Playwright's locators reach into open shadow trees, which is how the field is found from the
    // host.
    expect(await signOn.locator('input').inputValue()).toBe('secret');
  },
);

it.each([
  ['covers the screen', 'position: fixed; inset: 0'],
  ['is a box on its page', 'position: absolute; top: 30%; left: 40%'],
])(
  "a sign-on in the firm's menu that has no role and %s has the focus over a window of the app",
  async (_shape, style) => {
    // The form has neither a role nor a class that would tell what it is. In an inline handler of
    // its button, the name form is the form that owns the button.
    const { page } = await openWithin(`<nav>Chairs<form hidden style="${style}">
      <input type="password"><button type="button" onclick="form.hidden = true">Go on</button>
      </form></nav>`);
    await page.getByRole('button', { name: 'Log out' }).click();
    const question = page.getByRole('dialog');
    await question.waitFor();
    const password = page.locator('nav input');
    // The firm's script asks for no focus here, so the app has to hand it over itself when the
    // form appears.
    await password.evaluate(({ form }: HTMLInputElement) => form?.removeAttribute('hidden'));
    await expect.poll(() => password.evaluate((one) => one === document.activeElement)).toBe(true);
    await page.getByRole('button', { name: 'Go on' }).click({ timeout: 2000 });
    // Once the form is hidden again, the app's own question must still be there and take presses.
    await question.getByRole('button', { name: 'No' }).click({ timeout: 2000 });
  },
);

it.each([
  ['lets presses through', 'opacity: 0; pointer-events: none', 'opacity: 1; pointer-events: auto'],
  ['lies below its page', 'opacity: 0; z-index: -1', 'opacity: 1; z-index: 10'],
  ['is as small as a point', 'transform: scale(0)', 'transform: none'],
])(
  "a sign-on of the firm's that %s until it opens has the focus over a window of the app",
  async (_how, closed, open) => {
    // The form is part of the layout from the start, and only a class changes its look. In the
    // closed states it can't be seen or pressed, and the transition makes the change last 0.2
    // seconds.
    const { page } = await openWithin(`<style>
      form { position: fixed; inset: 0; transition: opacity 0.2s, transform 0.2s; ${closed} }
      form.active { ${open} }</style><form><input type="password">
      <button type="button" onclick="form.classList.remove('active')">Go on</button></form>`);
    await page.getByRole('button', { name: 'Log out' }).click();
    const question = page.getByRole('dialog');
    await question.waitFor();
    const password = page.locator('form input');
    await password.evaluate(({ form }: HTMLInputElement) => form?.classList.add('active'));
    const hasFocus = () => password.evaluate((one) => one === document.activeElement);
    // Waiting is needed because the form may count as open only when its transition has got on.
    await expect.poll(hasFocus, { timeout: 3000 }).toBe(true);
    await page.getByRole('button', { name: 'Go on' }).click({ timeout: 2000 });
    // The form covers the whole screen, so this also fails if it stays above the app's window
    // after it has closed.
    await question.getByRole('button', { name: 'No' }).click({ timeout: 2000 });
  },
);

it.each([
  ['an offer', '<input placeholder="Your e-mail"><button>Subscribe</button>'],
  ["a chat's greeting in a frame", '<iframe srcdoc="<button>Reply</button>"></iframe>'],
])(
  "whoever types in a window of the app stays there when %s opens on the firm's page",
  async (_what, markup) => {
    // The box is placed at the lower edge and has no password field, so unlike the sign-ons above
    // it isn't something the user has to answer first.
    const { page } = await openWithin(
      `<aside hidden style="position: fixed; inset: 70% 5% 5%">${markup}</aside>`,
    );
    // The message is read as HTML, which puts a field into the window.
    await page.evaluate("new vq.Dialog({ message: '<input aria-label=Contact>' }).show()");
    const contact = page.getByRole('textbox', { name: 'Contact' });
    await contact.click();
    await page.keyboard.type('Asha ');
    const late = page.locator('aside');
    await late.evaluate((element) => element.removeAttribute('hidden'));
    // The app sets this attribute on what it has raised above its window. Waiting for it makes
    // sure that the second half of the name is typed after the app has noticed the box, since
    // before that the check would prove nothing.
    await page.locator('aside[data-above-window]').waitFor();
    await page.keyboard.type('Rao');
    expect(await contact.inputValue()).toBe('Asha Rao');
  },
);

it("the firm's basket at the lower edge stays behind a window of the app when the user turns the phone", async () => {
  // The box is 130 pixels high: about 18 percent of the screen while that is 740 high, but a third
  // once it is 390 high. Its growing share must not make it look like something newly opened.
  const { page } = await openWithin(`<aside style="position: fixed; inset: auto 0 0; height: 130px">
    <button>To the basket</button></aside>`);
  await page.setViewportSize({ width: 390, height: 740 });
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('dialog').waitFor();
  await page.setViewportSize({ width: 740, height: 390 });
  // The app looks anew for what has opened on the page.
  await page.evaluate("document.body.append(document.createElement('p'))");
  expect(await page.locator('aside[data-above-window]').count()).toBe(0);
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click({ timeout: 2000 });
});

it("a sign-on in a frame that opens on the firm's page can be answered over a window of the app", async () => {
  const { page } = await openWithin(`<aside hidden style="position: fixed; inset: 20%">
    <iframe srcdoc="<input type=password>"></iframe></aside>`);
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('dialog').waitFor();
  await page.locator('aside').evaluate((element) => element.removeAttribute('hidden'));
  const password = page.frameLocator('iframe').locator('input');
  // Needs the frame to lie above the app's window. The user reaches into it by a press, as its
  // field is in another document.
  await password.click({ timeout: 2000 });
  await page.keyboard.type('secret');
  expect(await password.inputValue()).toBe('secret');
});

it("the firm's page is as wide around a short workspace as around others", async () => {
  // The div is left open, so the app lies in it. A box that shrinks to its content would be
  // narrower than 900 with little in it.
  const { page } = await openWithin('<div style="max-width: 900px; margin: auto">', 'FORMS_WS');
  expect((await page.locator('div:has(> #CONTENT_DIV)').boundingBox())?.width).toBe(900);
});

it("the firm's own rows end where they would without the app", async () => {
  // The rows bear a class name that style sheets often give negative margins and generated
  // content. In the second row, a generated box at the end would count as a flex item and push the
  // last text away from the edge.
  const { page } = await openWithin(`<div class="row"><p>One</p></div>
    <div class="row" style="display: flex; justify-content: space-between"><p>One</p><p>Two</p></div>`);
  const ends = await page
    .locator('.row > :last-child')
    .evaluateAll((all) => all.map((one) => one.getBoundingClientRect().right - innerWidth));
  expect(ends).toEqual([0, 0]);
});

it("after a link of the firm's that has led nowhere, the browser asks before a reload takes changed prices along", async () => {
  const { page, server } = await openWithin(
    `<nav><a href="/firm/news" onclick="event.preventDefault()">News</a>
      <a href="/firm/report">Report</a></nav>`,
    'SUPPLIERS_WS',
  );
  const price = page.getByRole('textbox', { name: 'Price, ' }).first();
  await price.waitFor();
  // The browser also stays where an answer is a file to save.
  server.answer({ path: '/firm/report' }, { status: 204 });
  for (const name of ['News', 'Report']) await page.getByRole('link', { name }).click();
  await price.fill('3,100');
  await price.press('Tab');
  const asked = page.waitForEvent('dialog');
  // A refused step never ends.
  page.reload().catch(() => {});
  const question = await asked;
  expect(question.type()).toBe('beforeunload');
  await question.dismiss();
});

const leading = `<button onclick="top.location.hash = 'WORKSPACE_ID=FORMS_WS'">Our forms</button>`;

it.each([
  ['a button', leading],
  ['a frame', `<iframe srcdoc="${leading.replaceAll('"', '&quot;')}"></iframe>`],
])(
  "the app asks before the script of %s of the firm's leads away from changed prices",
  async (_, markup) => {
    const { page } = await openWithin(markup, 'SUPPLIERS_WS');
    const price = page.getByRole('textbox', { name: 'Price, ' }).first();
    await price.fill('3,100');
    await price.press('Tab');
    const place = markup === leading ? page : page.frameLocator('iframe');
    await place.getByRole('button', { name: 'Our forms' }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click({ timeout: 5000 });
    expect(await price.inputValue()).toBe('3,100');
  },
);

it("the browser asks before a button in a window of the firm's takes a filled form along", async () => {
  const { page } = await openWithin(
    `<div role="dialog"><button onclick="location.href = '/firm/cart'">Go to the cart</button></div>`,
    'FORMS_WS',
  );
  await page.getByRole('textbox', { name: 'Title' }).first().fill('Garden chair');
  const asked = page.waitForEvent('dialog');
  // A refused step never ends.
  page
    .getByText('Go to the cart')
    .click()
    .catch(() => {});
  const question = await asked;
  expect(question.type()).toBe('beforeunload');
  await question.dismiss();
});

const renewing = `<script>addEventListener('renew', () => setTimeout(() => location.reload()))</script>`;

/** Lets the firm's page load itself anew, and refuses that when the browser asks. */
async function refuseToRenew(page: Page): Promise<void> {
  const asked = page.waitForEvent('dialog', { timeout: 5000 });
  await page.evaluate("void dispatchEvent(new Event('renew'))");
  await (await asked).dismiss();
}

it("the browser asks before the firm's page loads itself anew while a pickup is being booked", async () => {
  const { page, server } = await openWithin(renewing, 'FORMS_WS');
  await page.getByRole('button', { name: 'Sending' }).click();
  await page.getByText('Book a pickup', { exact: true }).click();
  await page.getByRole('textbox', { name: 'Contact' }).fill('Asha Rao');
  await page.getByRole('combobox', { name: 'City' }).selectOption('Agra');
  const booking = { INPUT_ACTION: 'BOOK_PICKUP' };
  const sent = server.next(booking);
  const release = server.hold(booking);
  await page.getByRole('button', { name: 'Book', exact: true }).click();
  await sent;
  await refuseToRenew(page);
  release();
  await page.getByText('Your pickup is booked').waitFor();
});

it("the browser asks before the firm's page loads itself anew a while after the user has pressed a button in a form", async () => {
  const { page } = await openWithin(renewing, 'FORMS_WS');
  const title = page.getByRole('textbox', { name: 'Title' }).first();
  await title.fill('Garden chair');
  await page.getByRole('button', { name: 'Add Next' }).click();
  await page.evaluate('{ const { now } = Date; Date.now = () => now() + 60_000; }');
  await refuseToRenew(page);
  expect(await title.inputValue()).toBe('Garden chair');
});

it("beside pages of the firm's that its script opens, the back button leads away from changed prices only with a question, and back to them without one", async () => {
  const { page } = await openWithin(`<nav>
    <script>addEventListener('click', () => history.replaceState({ top: scrollY }, ''))</script>
    <button onclick="history.pushState({}, '', '/firm/news')">News</button>
    <button onclick="history.pushState({}, '', '/VQWeb.html')">Market</button></nav>`);
  for (const name of ['News', 'Market']) await page.getByRole('button', { name }).click();
  await page.locator('.subNav').getByRole('link', { name: 'Suppliers' }).click();
  const price = page.getByRole('textbox', { name: 'Price, ' }).first();
  await price.fill('3,100');
  await price.press('Tab');
  const atPrices = '**/VQWeb.html#WORKSPACE_ID=SUPPLIERS_WS';
  const { press } = await historyButtons(page);
  const question = page.getByRole('dialog', { name: 'Confirmation' });
  for (let steps = 0; steps < 2; steps++) {
    await press('back');
    await question.getByRole('button', { name: 'Cancel' }).click();
    await page.waitForURL(atPrices);
    expect(await price.inputValue()).toBe('3,100');
  }
  await page.getByRole('button', { name: 'News' }).click();
  await press('back');
  await page.waitForURL(atPrices);
  await price.click();
  expect(await price.inputValue()).toBe('3,100');
});

/** Opens the links of a firm's site as Turbo does: it replaces the body, unless one of the two pages forbids that. */
const turbo = `<script>
  const named = (name, head) => head.querySelector('meta[name="turbo-' + name + '"]')?.content;
  async function open(address) {
    const text = await (await fetch(address)).text();
    // The user has gone on to another page.
    if (location.href !== address) return;
    const next = new DOMParser().parseFromString(text, 'text/html');
    if (named('visit-control', next) === 'reload') location.href = address;
    else document.body.replaceWith(next.body);
  }
  addEventListener('popstate', () => open(location.href));
  addEventListener('click', (event) => {
    const root = new URL(named('root', document) ?? '/', location.href).href;
    if (!event.target.matches('.firms') || !event.target.href.startsWith(root)) return;
    event.preventDefault();
    history.pushState({}, '', event.target.href);
    open(event.target.href);
  })</script>`;

it("where the firm's site changes its pages as Turbo does, the app outlives the back button, and its page is left as a whole", async () => {
  const { page } = await openWithin(`${turbo}<a class="firms" href="/news">News</a>`);
  const tabs = page.locator('.subNav');
  const opened = (name: string) => tabs.locator('.active').getByText(name).waitFor();
  for (const name of ['Suppliers', 'Orders']) {
    await tabs.getByRole('link', { name, exact: true }).click();
    await opened(name);
  }
  const changed = page.waitForResponse('**/VQWeb.html');
  await page.goBack();
  await (await changed).finished();
  await opened('Suppliers');
  await page.route('**/news', (route) =>
    route.fulfill({ contentType: 'text/html', body: '<h1>Closed on Monday</h1>' }),
  );
  await page.getByRole('link', { name: 'News' }).click();
  await page.getByRole('heading', { name: 'Closed on Monday' }).waitFor();
  await page.goBack();
  await opened('Suppliers');
});

it.each(['index.html', 'login.html', 'VQWeb.html'])(
  "a link on the firm's site, which changes its pages as Turbo does, opens %s with its styles",
  async (name) => {
    const { page } = await openWithin('');
    const body = `${turbo}<a class="firms" href="/${name}">Market</a>`;
    await page.route('**/home', (route) => route.fulfill({ contentType: 'text/html', body }));
    await page.goto(new URL('/home', page.url()).href);
    await page.getByRole('link', { name: 'Market' }).click();
    await page.waitForFunction('document.styleSheets.length', null, { timeout: 5000 });
  },
);

it("within a dialog of the firm's, the app's question opens over that, and a step to another tab waits for it", async () => {
  const { page } = await openWithin(
    `<script>addEventListener('load', () => document.querySelector('dialog').showModal())</script>
      <dialog>`,
    'SUPPLIERS_WS',
  );
  const price = page.getByRole('textbox', { name: 'Price, ' }).first();
  await price.fill('3,100');
  await price.press('Tab');
  await page.locator('.subNav').getByRole('link', { name: 'Catalogue' }).click();
  const question = page.getByRole('dialog', { name: 'Confirmation' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'detached' });
  expect(await price.inputValue()).toBe('3,100');
});

it("within a dialog of the firm's, Escape only acts on what the app has opened there", async () => {
  const { page } = await openWithin(
    `<script>
        addEventListener('load', () => document.querySelector('dialog').showModal());
        addEventListener('keydown', ({ key }) => key === 'Escape' && document.querySelector('dialog').close());
      </script>
      <dialog>`,
    'FORMS_WS',
  );
  const isFirmsOpen = () => page.locator('dialog[open]').isVisible();
  await page.getByRole('button', { name: 'Rows' }).click();
  const date = page.getByRole('textbox', { name: 'Date of the offer' });
  await date.click();
  await page.locator('.vq-date-picker').waitFor();
  await date.press('Escape');
  await page.locator('.vq-date-picker').waitFor({ state: 'detached' });
  expect(await isFirmsOpen()).toBe(true);
  await page.getByRole('button', { name: 'Sending' }).click();
  await page.getByText('Book a pickup', { exact: true }).click();
  const contact = page.getByRole('textbox', { name: 'Contact' });
  await contact.press('Escape');
  expect([await isFirmsOpen(), await contact.isVisible()]).toEqual([true, true]);
});

it("within a window of the firm's whose script keeps the focus and all presses there, the app's windows are in use", async () => {
  const { page } = await openWithin(
    `<script>
        for (const type of ['focusin', 'mousedown', 'click']) {
          document.addEventListener(type, (event) => {
            const box = document.querySelector('section');
            if (box.contains(event.target)) return;
            event.preventDefault();
            event.stopImmediatePropagation();
            box.focus();
          }, true);
        }
      </script>
      <section role="dialog" tabindex="-1" aria-label="Desk" style="transform: translateY(20px)">`,
    'FORMS_WS',
  );
  await page.getByRole('button', { name: 'Rows' }).click();
  await page.getByRole('textbox', { name: 'Date of the offer' }).click();
  await page.locator('.vq-date-picker').getByText('15', { exact: true }).click();
  await page.getByRole('button', { name: 'Sending' }).click();
  const question = page.getByRole('dialog', { name: 'Confirmation' });
  await question.getByRole('button', { name: 'OK' }).click();
  await page.getByText('Request a payout', { exact: true }).click();
  const account = page.getByRole('textbox', { name: 'Account' });
  await account.click();
  await page.keyboard.type('1234');
  expect(await account.inputValue()).toBe('1234');
});

it.each([
  [
    '<dialog><slot name="app"></slot></dialog>',
    '<div slot="app">',
    "root.querySelector('dialog').showModal()",
  ],
  [
    '<div role="dialog"><button>Close</button><slot></slot></div>',
    '',
    `addEventListener('focusin', () => {
      if (!this.matches(':focus-within')) root.querySelector('button').focus();
    })`,
  ],
])(
  "within an element of the firm's own that holds %s, the app's forms can be filled",
  async (shadowTree, aroundApp, script) => {
    const { page } = await openWithin(
      `<script>
      customElements.define('firm-window', class extends HTMLElement {
        connectedCallback() {
          const root = this.attachShadow({ mode: 'open' });
          root.innerHTML = '${shadowTree}';
          ${script};
        }
      })
    </script><firm-window>${aroundApp}`,
      'FORMS_WS',
    );
    await page.getByRole('button', { name: 'Sending' }).click();
    await page.getByText('Book a pickup', { exact: true }).click();
    const contact = page.getByRole('textbox', { name: 'Contact' });
    await contact.click({ timeout: 2000 });
    await page.keyboard.type('Asha Rao');
    expect(await contact.inputValue()).toBe('Asha Rao');
  },
);

it.each([
  ['/firm/logout.jsp', '/firm/logout.jsp'],
  ['/fulfilment/logout.jsp', '/index.html'],
])(
  "once the app's session has ended, the firm's link to %s leads to %s",
  async (link, expected) => {
    const { page, server, atRest } = await openWithin(`<nav><a href="${link}">Leave</a></nav>`);
    server.answer({ path: '/firm/logout.jsp' }, { text: 'You have left the intranet.' });
    await atRest();
    server.endSessions();
    await page.getByRole('link', { name: 'Leave' }).click();
    await page.waitForURL(`**${expected}`, { timeout: 5000 });
  },
);

it("whoever stays for a comment on the firm's page after the logout can finish it", async () => {
  const { page } = await openWithin(`<textarea aria-label="Comment"></textarea>
    <script>
      addEventListener('beforeunload', (event) => {
        if (document.querySelector('textarea').value) event.preventDefault();
      });
    </script>`);
  const comment = page.getByRole('textbox', { name: 'Comment' });
  await comment.fill('The list of holidays');
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  const asked = page.waitForEvent('dialog');
  // The press lasts until the question is answered.
  const pressed = page.getByRole('button', { name: 'OK' }).click();
  await (await asked).dismiss();
  await pressed;
  await comment.click({ timeout: 2000 });
});

async function readOfEnd(page: Page): Promise<void> {
  await page.getByText('Your session has ended. Please sign on again.').waitFor({ timeout: 5000 });
  await page.getByRole('button', { name: 'OK', exact: true }).click();
}

it("at each press after the end of the app's session, whoever has written a comment on the firm's page reads of that, and the browser asks once whether to leave", async () => {
  const { page, server, atRest } = await openWithin('<textarea aria-label="Comment"></textarea>');
  const comment = page.getByRole('textbox', { name: 'Comment' });
  await comment.fill('The list of holidays');
  await atRest();
  server.endSessions();
  const questions: string[] = [];
  page.on('dialog', async (question) => {
    questions.push(question.type());
    await question.dismiss();
  });
  for (const [index, tab] of ['Suppliers', 'Forms'].entries()) {
    await page.locator('.subNav').getByRole('link', { name: tab, exact: true }).click();
    await readOfEnd(page);
    await expect.poll(() => questions.length).toBe(index + 1);
    await atRest();
    expect(questions.length).toBe(index + 1);
  }
  expect(await comment.inputValue()).toBe('The list of holidays');
});

it("after the end of the app's session, the browser asks before a text in the firm's editor is lost, which is a frame", async () => {
  const { page, server, atRest } = await openWithin(
    '<iframe srcdoc="<body contenteditable>"></iframe>',
  );
  const text = page.frameLocator('iframe').locator('body');
  await text.click();
  await page.keyboard.type('The list of holidays');
  await atRest();
  server.endSessions();
  const asked = page.waitForEvent('dialog', { timeout: 5000 });
  await page.locator('.subNav').getByRole('link', { name: 'Suppliers', exact: true }).click();
  const read = readOfEnd(page);
  await (await asked).dismiss();
  await read;
  expect(await text.innerText()).toBe('The list of holidays');
});

it("the browser asks before a new version of the app takes along the comment on the firm's page", async () => {
  const { page } = await openWithin('<textarea aria-label="Comment"></textarea>');
  const comment = page.getByRole('textbox', { name: 'Comment' });
  await comment.fill('The list of holidays');
  await changePage(page, (body) => body.replace(/VQWeb-[\w-]{8}\.js/, 'VQWeb-newBuild.js'));
  await page.evaluate("void dispatchEvent(new Event('outdated'))");
  const asked = page.waitForEvent('dialog', { timeout: 5000 });
  const pressed = page.getByRole('button', { name: 'Yes' }).click();
  await (await asked).dismiss();
  await pressed;
  expect(await comment.inputValue()).toBe('The list of holidays');
});

it('the firm may take the app out of its page for a while, with what the user has typed', async () => {
  const { page } = await openWithin('', 'SUPPLIERS_WS');
  const price = page.getByRole('textbox', { name: 'Price, ' }).first();
  await price.fill('3,100');
  await price.press('Tab');
  await page.evaluate(async () => {
    const content = document.querySelector('#CONTENT_DIV') as Element;
    const place = document.createElement('section');
    content.replaceWith(place);
    await new Promise((resolve) => setTimeout(resolve, 100));
    place.replaceWith(content);
  });
  expect(await price.inputValue()).toBe('3,100');
  await page.locator('.subNav').getByRole('link', { name: 'Catalogue' }).click();
  const question = page.getByRole('dialog', { name: 'Confirmation' });
  await question.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('heading', { name: 'Catalogue' }).first().waitFor();
});

it("within a form and a dialog of the firm's, Enter in a window of the app doesn't send that form", async () => {
  const { page } = await openWithin(`
    <script>addEventListener('load', () => document.querySelector('dialog').showModal())</script>
    <form onsubmit="event.preventDefault(); this.title = 'sent'"><dialog><button>Empty the cart</button>`);
  await page.evaluate(`
    const reason = document.createElement('input');
    new vq.Dialog({ title: 'Reason', message: reason }).show();
  `);
  await page.getByRole('dialog', { name: 'Reason' }).getByRole('textbox').press('Enter');
  expect(await page.locator('form[title="sent"]').count()).toBe(0);
  await page.getByRole('button', { name: 'Empty the cart' }).dispatchEvent('click');
  expect(await page.locator('form[title="sent"]').count()).toBe(1);
});

it("Enter in a field of the app doesn't press a button that the firm's form presses at each Enter", async () => {
  const { page } = await openWithin(
    `<form onsubmit="return false" onkeypress="if (event.keyCode === 13) this.title = 'sent'"><input name="q">`,
    'SUPPLIERS_WS',
  );
  await page.getByRole('textbox', { name: 'Price, ' }).first().press('Enter');
  expect(await page.locator('form[title="sent"]').count()).toBe(0);
  await page.locator('[name="q"]').press('Enter');
  expect(await page.locator('form[title="sent"]').count()).toBe(1);
});

it("the user can sign on where a page of the firm's shows the app in a frame", async () => {
  const { page, server, context, close } = await openApp({}, desk);
  onTestFinished(close);
  await page.route('**/firm/portal', (route) =>
    route.fulfill({ contentType: 'text/html', body: '<iframe src="/" width="1200" height="700">' }),
  );
  await page.goto(`${server.url}/firm/portal`);
  const app = page.frameLocator('iframe');
  const opened = context.waitForEvent('page');
  await app.getByRole('button', { name: 'Proceed to Login' }).click();
  const signOn = await opened;
  await signOn.getByRole('textbox').fill('web1');
  await signOn.getByRole('button', { name: 'Sign on', exact: true }).click();
  await app.getByText('What the market offers').waitFor();
});

async function addFirmsJQuery(page: Page): Promise<void> {
  await page.addScriptTag({ path: createRequire(import.meta.url).resolve('jquery') });
  await page.evaluate('globalThis.firms$ = jQuery.noConflict(true)');
}

it.each(['change', 'selectmenuchange'])(
  "what the user chooses in a drop-down that the firm's scripts have drawn anew is sent if they tell of it by '%s'",
  async (event) => {
    const { page, server } = await openWithin('', 'FORMS_WS');
    await addFirmsJQuery(page);
    await page.getByRole('button', { name: 'Sending' }).click();
    await page.getByText('Book a pickup', { exact: true }).click();
    await page.getByRole('textbox', { name: 'Contact' }).fill('Asha Rao');
    await page.getByRole('combobox', { name: 'City' }).selectOption('Pune');
    await page.evaluate(`void firms$('select[name=CITY]').val('AG').trigger('${event}')`);
    const sent = server.next({ INPUT_ACTION: 'BOOK_PICKUP' });
    await page.getByRole('button', { name: 'Book', exact: true }).click();
    expect(JSON.parse((await sent).fields.JSON_DATA ?? '')).toMatchObject({ CITY: 'AG' });
  },
);

it("beside a `replaceAll` of the firm's that takes texts for regular expressions, forms come and keep their amounts", async () => {
  const { page } = await openWithin(
    `<script>
      String.prototype.replaceAll = function (search, replacement) {
        return this.replace(new RegExp(search, 'g'), replacement);
      };
    </script>`,
    'FORMS_WS',
  );
  const price = page.getByRole('textbox', { name: /^Price/ });
  await price.fill('3,100.5');
  await price.press('Tab');
  expect(await price.inputValue()).toBe('3,100.50');
});

it("the form follows a radio button that the firm's iCheck has drawn anew", async () => {
  const { page } = await openWithin('', 'FORMS_WS');
  await addFirmsJQuery(page);
  await page.getByRole('radio', { name: 'New', exact: true }).check();
  // iCheck tells of both buttons, and raises no other event.
  await page.evaluate(`
    const buttons = firms$('input[name=CONDITION]');
    buttons.filter('[value=USED]').prop('checked', true).trigger('ifChanged');
    void buttons.filter('[value=NEW]').trigger('ifChanged');
  `);
  await page.getByRole('textbox', { name: 'Flaws' }).waitFor({ timeout: 2000 });
});

it.each(['keeps', 'takes'])(
  "a price from the firm's keyboard on the screen is saved if that raises no event and %s the focus",
  async (way) => {
    const { page, server } = await openWithin('<button>4</button>', 'SUPPLIERS_WS');
    const price = page.getByRole('textbox', { name: 'Price, LED lamp' });
    await price.evaluate((field: HTMLInputElement, isKept) => {
      const key = document.querySelector('button');
      key?.addEventListener('mousedown', (event) => isKept && event.preventDefault());
      key?.addEventListener('click', () => {
        field.value = `4${field.value}`;
        field.focus();
      });
    }, way === 'keeps');
    await price.click();
    for (let presses = 0; presses < 3; presses++) {
      await page.getByRole('button', { name: '4', exact: true }).click();
    }
    const sent = server.next({ INPUT_ACTION: 'SAVE_PRICES' });
    await page.getByText('Save', { exact: true }).click();
    expect(JSON.parse((await sent).fields.PRICES ?? '')).toContainEqual(
      expect.objectContaining({ ARTICLE: 'LED lamp', NET_PRICE: 444_200 }),
    );
  },
);
