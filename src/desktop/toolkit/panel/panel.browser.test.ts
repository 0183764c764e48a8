/*
 * These tests draw panels in a real page and compare measured heights, header markup and print
 * data with exact values. The first ones cover the frame: title bar, tools, bars and collapsing.
 * The last two need no drawing, since print data is gathered from the tree of components. Sizes
 * depend on the panel's styles, with a title bar of 27 pixels.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Class } from '#core/classes/class';
import { LOGGER } from '#core/log/logger';
import { Component, registerType } from '../base/component';
import '../bars/toolbar';
import { Container } from '../base/container';
import { Hidden } from '../fields/hidden';
import '../layouts/flowLayouts';
import { Panel } from './panel';
import type { PanelSettings } from './panelTypes';
import { formPrintData } from './printData';

const draw = (settings: PanelSettings) => new Panel({ ...settings, renderTo: document.body });
/**
 * The fixed height of 30 lets the tests foretell the height of the frame.
 */
const bar = (text: string) => ({ xtype: 'container', cls: 'bar', html: text, height: 30 });

afterEach(() => {
  document.body.replaceChildren();
  // Brings back the real logger after the test that silences it.
  vi.restoreAllMocks();
});

test('the header, the bars and the body share the height of the panel', () => {
  // The frame takes 2 for the lines, 27 for the title bar and 30 for each of the two bars, 89 in
  // all, which leaves 211 of 300 for the body. Across, only the two lines count: 400 - 2 = 398.
  const panel = draw({
    title: 'Orders',
    height: 300,
    width: 400,
    border: true,
    tbar: bar('T'),
    bbar: ['B'],
  });
  expect(panel.element.textContent).toBe('OrdersTB');
  // The frame has two lines, the title bar and two bars.
  expect([panel.getFrameHeight(), panel.getInnerHeight()]).toEqual([89, 211]);
  expect([panel.getWidth(), panel.getInnerWidth()]).toEqual([400, 398]);
  expect(panel.topBar?.owner).toBe(panel);
  expect(panel.items).toEqual([]);
  panel.destroy();
  // The bars aren't among the items, so the panel has to destroy them separately.
  expect(panel.topBar?.isDestroyed).toBe(true);
});

test('a fitted child fills the body without a scroll bar, also in a class that a screen has made', () => {
  const Orders = Class(Panel, {
    constructor(this: Panel, settings: PanelSettings) {
      Orders.$super.call(this, { ...settings, title: 'Orders', layout: 'fit' });
    },
  });
  const items = [{ border: true, autoScroll: true, html: '<p>Order</p>'.repeat(30) }];
  const panel = new Orders({
    height: 300,
    tools: [{ id: 'close' }],
    items,
    renderTo: document.body,
  });
  const [child] = panel.items as [Panel];
  // The title bar takes 27 of 300, so the child gets 273. Its own border takes 2 more, which
  // leaves 271 for its body. The 30 paragraphs scroll in there, and the outer body has nothing to
  // scroll.
  expect([panel.getFrameHeight(), child.getHeight()]).toEqual([27, 273]);
  expect([panel.body.scrollHeight, child.body.clientHeight]).toEqual([273, 271]);
});

test('a title and tools give one header, whenever they are set', () => {
  const hint = { id: 'help', qtip: 'Help' };
  const early = new Panel({
    title: '<img src=x>',
    tools: [{ ...hint, hidden: true }, { id: 'close' }],
  });
  // Tools are made with the panel, so one can be removed before anything is drawn.
  early.removeTool('close');
  early.render(document.body);
  const late = draw({});
  // The header exists even without a title or tools, so that both can be added later, but it takes
  // no height until then.
  expect(late.headerElement?.offsetHeight).toBe(0);
  late.setTitle('<img src=x>');
  late.addTool(hint);
  late.tool('help')?.setVisible(false);
  // One panel got its title and hidden tool from the settings, the other after drawing. Equal
  // markup shows that both ways end in the same header.
  expect(early.headerElement?.outerHTML).toBe(late.headerElement?.outerHTML);
  expect(late.headerElement?.textContent).toBe('<img src=x>');
  expect(draw({ title: 'Orders', header: false }).element.textContent).toBe('');
});

test('a tool is a button that runs its handler, and a failing one is logged', async () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const handler = vi.fn(() => {
    throw new Error('Offline');
  });
  const panel = draw({ tools: [{ id: 'refresh', qtip: 'Refresh', iconCls: 'again', handler }] });
  const tool = panel.tool('refresh');
  // The class comes from the id of the tool, even though `iconCls` names another icon.
  expect(tool?.element.className).toBe('x-tool x-tool-refresh');
  await userEvent.click(page.getByRole('button', { name: 'Refresh' }));
  // A handler receives the event, the tool's element, the panel and the tool, in this order.
  expect(handler.mock.calls).toEqual([[expect.any(Event), tool?.element, panel, tool]]);
  expect(error).toHaveBeenCalledOnce();
});

test('a collapsed panel keeps its title bar, and draws its items when it opens', async () => {
  const panel = draw({
    title: 'Filter',
    height: 200,
    minHeight: 100,
    collapsible: true,
    collapsed: true,
    items: [{ xtype: 'component', html: 'Seller' }],
  });
  // Only the title bar counts while the panel is collapsed, so neither the height of 200 nor the
  // `minHeight` of 100 applies. Layout is skipped, so the item isn't drawn yet.
  expect([panel.getHeight(), panel.items[0]?.rendered]).toEqual([27, false]);
  await userEvent.click(page.getByRole('button', { name: 'Expand' }));
  expect([panel.getHeight(), panel.body.textContent]).toEqual([200, 'Seller']);
  // A listener that returns false stops the collapse before anything changes. The button is now
  // called Collapse, since its name follows the state.
  panel.on('beforecollapse', () => false);
  await userEvent.click(page.getByRole('button', { name: 'Collapse' }));
  expect(panel.getHeight()).toBe(200);
});

/**
 * Prints whatever it was given, so a test can choose the print data of each field.
 */
class Field extends Component {
  print?: unknown;

  getPrintData(): unknown {
    return this.print;
  }
}

const field = (print: unknown, settings = {}) => new Field({ print, ...settings } as object);

/**
 * Has print data of its own, so its absence from the result shows that hidden fields are left out.
 */
class Secret extends Hidden {
  getPrintData = () => ({ Id: 1 });
}

test('a panel prints the fields in sight, and those of the panels in it', () => {
  const panel = new Panel({
    items: [
      field({ Name: 'Ann' }),
      new Secret({}),
      field({ Old: 1 }, { hidden: true }),
      { xtype: 'component' },
      { items: [field({}), field({ City: 'Pune' })] },
      new Container({ items: [field({ Qty: 2 })] }),
      field([{ Pin: 4 }, {}]),
      field({}, { xtype: 'quorvel-fieldset' }),
    ],
  });
  // The data of nested panels and containers joins one flat list in the order of the items, and a
  // list from one field is spread into it. The empty field beside City adds nothing.
  expect(panel.getPrintData()).toEqual([
    { Name: 'Ann' },
    { City: 'Pune' },
    { Qty: 2 },
    { Pin: 4 },
    {},
  ]);
});

test('a form prints sections under its own title or that of its window', () => {
  class Window extends Panel {}
  registerType('quorvel-window', Window);
  const section = { sectiontitle: 'Address', fields: [{ City: 'Pune' }] };
  const form = new Panel({
    items: [
      field([{ Name: 'Ann' }, { Age: 40 }]),
      field([{ Lost: 1 }, section], { xtype: 'panel' }),
      field(section, { xtype: 'quorvel-fieldset' }),
    ],
  });
  const fieldsets = [
    { sectiontitle: '', fields: [{ Name: 'Ann' }, { Age: 40 }] },
    section,
    section,
  ];
  expect(formPrintData(form)).toEqual({ formtitle: '', fieldsets });
  // Being an item makes the window an owner of the form, and that is enough for the title to be
  // found, without drawing either.
  new Window({ title: 'Edit seller', items: form });
  expect(formPrintData(form).formtitle).toBe('Edit seller');
});
