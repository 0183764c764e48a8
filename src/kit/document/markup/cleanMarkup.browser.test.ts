/*
 * Draws texts through `cleanMarkup` and `contentMarkup` in a real page, and checks what is left of
 * them, what they may load and how far they can reach beyond their box. The assertions follow the
 * drawing at once, so the cleaner has to be loaded by then; otherwise the box would still hold the
 * plain words.
 */
import { expect, it, vi } from 'vitest';
import { cleanMarkup, contentMarkup } from './cleanMarkup';

/**
 * Puts the text in place of the `@` and returns its box. The replacement is a function because
 * `replace` would give a `$` in a plain string a special meaning.
 */
function draw(text: string, around = '<div>@</div>'): HTMLElement {
  document.body.innerHTML = around.replace('@', () => cleanMarkup(text));
  return document.querySelector('vq-markup') as HTMLElement;
}

it.each([
  ['<form action="http://other.test/"><button>Go</button></form>', '<button>Go</button>'],
  ['<button form="own" formaction="http://other.test/">Go</button>', '<button>Go</button>'],
  ['<a download href="http://other.test/">Go</a>', '<a href="http://other.test/">Go</a>'],
  [
    '<img usemap="#m"><map name="m"><area href="http://other.test/"></map>',
    '<img referrerpolicy="no-referrer">',
  ],
  ['<img name="selection" id="a">', '<img id="a" referrerpolicy="no-referrer">'],
  ['<b DATA-ZAV-DO="logout" data-zav-arg="1" data-id="2">Go</b>', '<b data-id="2">Go</b>'],
  ['<b data-item-action data-context-id="PAY">Go</b>', '<b>Go</b>'],
  ['<b data-row-index="3" data-item-data="NAME|3">Go</b>', '<b>Go</b>'],
  ['<b data-widgetid="A" data-frame-of="A">Go</b>', '<b>Go</b>'],
  ['<dialog open id="START_FAILURE"><b aria-owns="MENU">Go</b></dialog>', '<b>Go</b>'],
  ['<button popovertarget="p">Go</button><p popover>x</p>', '<button>Go</button><p>x</p>'],
  ['<button command="show-modal" commandfor="d">Go</button>', '<button>Go</button>'],
  [
    '<i style="color:red">"a" &amp; b</i><style>i{}</style>',
    '<i style="color:red">"a" &amp; b</i>',
  ],
  ['"></vq-markup><vq-markup data-source="x"><i onclick="hit()">a</i>', '"&gt;<i>a</i>'],
])('cleans %s', (text, cleaned) => {
  expect(draw(text).innerHTML).toBe(cleaned);
});

const inStyle = (value: string) => `<i style="color: red; ${value}">a</i>`;

// The escaped cases spell `url` with `\75` for the "u", which a search for the plain word would
// miss. Others hide the address in a custom property or in the fallback of `var()`. Write new
// cases just as the browser serialises them, since content has to come back unchanged.
it.each([
  '<audio src="/other" autoplay="">a</audio>',
  '<video src="/other" poster="/other">a</video>',
  '<picture><source srcset="/other"></picture>',
  '<input type="IMAGE" src="/other">',
  '<table background="/other"></table>',
  inStyle('background: url(/other)'),
  inStyle('background: \\75rl(/other)'),
  inStyle('list-style: image-set(&quot;/other&quot; 1x)'),
  inStyle('--a: \\75rl(/other); background: var(--a)'),
  inStyle('background: var(--none, url(/other))'),
  inStyle('background-image: var(--none, \\75rl(/other))'),
])('a message loads nothing from %s, which content keeps', (markup) => {
  expect(draw(markup).innerHTML).not.toContain('/other');
  document.body.innerHTML = contentMarkup(markup);
  expect(document.querySelector('vq-markup')?.innerHTML).toBe(markup);
});

// Another host may serve a picture from any address here, even one without a picture's ending. On
// the app's own hosts the path itself must end like a picture: an ending in the fragment, the
// query or after a semicolon doesn't count, and neither does a path with an encoded slash. Another
// port, a user name or backslashes don't make the host a foreign one.
it.each([
  ['/pictures/logo 2.PNG', true],
  ['pictures/gr\u00f6\u00dfe.svg#part', true],
  ['http://other.test/count?id=7', true],
  ['data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==', true],
  ['/fulfilment/logout.jsp', false],
  ['/fulfilment/logout.jsp#a.png', false],
  ['/fulfilment/logout.jsp?a.png', false],
  ['/fulfilment/logout.jsp;a.png', false],
  ['/fulfilment/logout.jsp%3Ba.png', false],
  ['/pictures/..%2Flogout%2f.png', false],
  ['pictures/../logout', false],
  ['//{host}/logout', false],
  ['HTTPS:\\\\user@{host}:99/logout', false],
  ['http://market.test/logout', false],
])('a message loads a picture from %s: %s', (source, isLoaded) => {
  // This makes `market.test` one of the app's own hosts, beside the host of the test page.
  vi.stubGlobal('getDomainUrl', () => 'https://market.test/fulfilment/');
  const address = source.replace('{host}', location.hostname);
  const markup = `<img src="${address}" srcset="${address} 2x">`;
  const picture = draw(markup).querySelector('img');
  expect(picture?.getAttribute('src')).toBe(isLoaded ? address : null);
  expect(picture?.srcset).toBe('');
  document.body.innerHTML = contentMarkup(markup);
  expect(document.querySelector('img')?.getAttribute('src')).toBe(address);
  vi.unstubAllGlobals();
});

// The whole box becomes the value of `title` here, so `draw` finds no element. A single unencoded
// quote of the same kind would end the value and turn `onclick` into an attribute.
it.each(['"', "'"])('a text that a template writes between %s stays in that attribute', (quote) => {
  draw('<b>a</b> onclick=hit() "onclick=hit() \'onclick=hit()', `<i title=${quote}@${quote}></i>`);
  expect(document.querySelector('i')?.getAttributeNames()).toEqual(['title']);
  expect(document.body.children).toHaveLength(1);
});

it("a text neither presses the page's controls by a label nor takes their ids", () => {
  const box = draw(
    '<label for="agree">A</label><label for="own">B</label><input id="own"><i id="agree"></i>',
    '<div>@</div><input id="agree" type="checkbox">',
  );
  // The page already has `agree`, so the text's element loses that id and its label then names
  // nothing. The id `own` is free, so that label keeps its input.
  const controls = [...box.querySelectorAll('label')].map(({ control }) => control);
  expect(controls).toEqual([null, box.querySelector('input')]);
  expect(document.getElementById('agree')).toBe(document.body.lastElementChild);
});

it('a text keeps its ids while an earlier copy is still on the page', () => {
  const box = draw('<input id="code">');
  // The earlier copy is itself part of a text, so its id doesn't count as one of the page's.
  box.insertAdjacentHTML('afterend', cleanMarkup('<input id="code">'));
  expect(document.querySelectorAll('[id="code"]')).toHaveLength(2);
});

const cover = 'class="cover" style="position:fixed;inset:0;width:100vw;height:100vh;z-index:99999"';

// Between the tags, each of these texts could end the element around it: the parser closes a `<p>`
// at a `<div>`, and an `<li>`, `<a>` or `<button>` at the next one of its kind.
it.each([
  ['<div>@</div>', `<b ${cover}></b>text`],
  ['<p>@</p>', `<div ${cover}></div>text`],
  ['<ul><li>@</li></ul>', `<li ${cover}></li>text`],
  ['<a href="#">@</a>', `<a href="#" ${cover}></a>text`],
  ['<button>@</button>', `<button ${cover}></button>text`],
])('in %s a text covers only its own box', (around, text) => {
  // The cover is out of the flow, so the word after it gives the box its height. One point lies 2
  // pixels inside the box, the other 2 pixels below it.
  const { left, top, bottom } = draw(text, around).getBoundingClientRect();
  const isCovered = (x: number, y: number) => document.elementFromPoint(x, y)?.matches('.cover');
  expect(isCovered(left + 2, top + 2)).toBe(true);
  expect(isCovered(left + 2, bottom + 2)).toBe(false);
});

it('a short text stays in its line, and a box that is moved keeps what was typed', () => {
  const box = draw('<b>Code</b> <input size="4">', '<p><i>Your</i> @</p>');
  const bottomOf = (tag: string) => document.querySelector(tag)?.getBoundingClientRect().bottom;
  expect(bottomOf('b')).toBe(bottomOf('i'));
  (box.querySelector('input') as HTMLInputElement).value = '7';
  // Moving the box connects it again. If it filled itself a second time from `data-source`, the
  // typed 7 would be lost.
  document.body.append(box);
  expect(box.querySelector('input')?.value).toBe('7');
});
