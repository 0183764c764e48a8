/*
 * Drives the whole customizer in a real browser, from opening the panel to the data that the chart
 * is told to draw. Each test opens panels through openPanel, which offers a chart view, catches
 * the server requests in a list and returns helpers bound to that panel. No request is answered by
 * itself: a test calls the success function of a caught request when it wants the answer to
 * arrive. The state of the customizer is global, so charts are ended and replaced handlers put
 * back when a test finishes.
 */
import '../columns/columnList';
import '#kit/styles/styles';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import type { RequestConfig } from '#core/server/requestConfig';
import { offerBackKey } from '#device/lifeCycle/backKey';
import { offerToCustomizer } from '#kit/charts/chartViews';
import { customizedLists } from '#kit/charts/customizerState';
import { chartConfig, xColumn, yColumn } from '#kit/charts/fixtures';
import { dragItem } from '#kit/document/gestures/dragFixture';
import { $ } from '#kit/document/jquery';
import '#core/server/ajax';
import { CustomizerPanel } from './customizerPanel';

/**
 * A column without this indicator isn't listed in the panel, as TAX shows below.
 */
const listed = { FLD_FILTER_ENABLE_IND: 'Y' } as const;
/**
 * The name of CITY holds a tag and an entity, to show that the list decodes the entity but
 * displays the tag as plain text.
 */
const usualColumns = [
  xColumn('CITY', { ...listed, FLD_COLUMN_DISPLAY_NAME_KEY: '<b>City</b> &amp; state' }),
  yColumn('AMT', listed),
  yColumn('QTY', listed),
  yColumn('TAX'),
];
/**
 * The record list is empty, but the value itself is not, so the panel accepts this as an answer.
 */
const goodAnswer = { response: { value: { ALL_RECORDS: [] } } };

/**
 * The base id is VC1_ and the widget's id, and the chart's own id adds _CHART. Tests with two
 * panels need different widget ids, because elements and saved state are found by the base id.
 */
function openPanel({ widgetID = 'C1', type = 'COLUMN2D', columns = usualColumns } = {}) {
  const baseId = `VC1_${widgetID}`;
  const config = { ...chartConfig({ type, columns, el: document.body }), id: `${baseId}_CHART` };
  const view = { config, generateParams: () => ({ WIDGET_ID: widgetID }), showData: vi.fn() };
  const chart = Object.assign(new Lifetime(), view);
  offerToCustomizer(chart);
  // Ending the chart destroys its panel, so neither elements nor settings reach the next test.
  onTestFinished(() => chart.end());
  const requests: RequestConfig[] = [];
  vi.spyOn(vq, 'ajax').mockImplementation((request) => requests.push(request));
  const host = { VIEW_MD: config.viewConf.VIEW_MD, widgetID };
  // The same host object is given at each opening, and the panel writes its base id into it.
  const open = () => new CustomizerPanel(host);
  // Column ids such as AMT occur in every panel, so each search starts from the base element of
  // this one.
  const find = (selector: string) => $(`#${baseId}_customizationBasePanel`).find(selector);
  const click = (selector: string) => find(selector)[0]?.click();
  return {
    panel: open(),
    chart,
    requests,
    open,
    find,
    click,
    isShown: (selector: string) => find(selector)[0]?.checkVisibility(),
    choose: (selector: string, value: string) => find(selector).val(value).trigger('change'),
    add(...ids: string[]) {
      for (const id of ids) find(`#${id}`).trigger('dblclick');
    },
    drag: (id: string, target: string) =>
      dragItem(find(`#${id}`)[0] as Element, find(target)[0] as Element),
    // The same column can have a row in several tabs. Only the one in the visible tab is meant.
    remove: (id: string) => find(`[data="${id}"]:visible`)[0]?.click(),
    apply: () => click('[data-item-id="customizer-apply"]'),
    valuesOf: (selector: string, name: string) =>
      [...find(selector)].map((one) => $(one).prop(name)),
  };
}

describe('the panel', () => {
  it('lists the open columns in reverse, as text, or says that there are none', () => {
    const names = openPanel().valuesOf('.chartCustomizeTool-columnList', 'textContent');
    expect(names).toEqual(['Name of QTY', 'Name of AMT', '<b>City</b> & state']);
    // This column lacks the indicator, so the list is empty and the message takes its place.
    const { find } = openPanel({ widgetID: 'C2', columns: [xColumn('CITY')] });
    expect(find('.vq-customizer__columns').html()).toBe(
      'Enable Filter Indicator for the Columns to list here',
    );
  });

  // Closing only hides the elements, so the second opening finds the row again. Destroying removes
  // them and sets the state to an empty text, and the next opening builds a new panel with fresh
  // state.
  it('comes back with its rows after closing, and empty after it was destroyed', () => {
    const { panel, add, click, find, open, isShown } = openPanel();
    add('AMT');
    click('[data-item-id="customizer-close"]');
    expect($('#VC1_C1_mask:visible, .modal-backdrop')).toHaveLength(0);
    open();
    expect($('.vq-customizer')).toHaveLength(1);
    expect(isShown('#VC1_C1-AMT-filterRowCont')).toBe(true);
    panel.destroyPanel(panel);
    expect($('#VC1_C1_mask, .modal-backdrop, [inert]')).toHaveLength(0);
    expect(vq.env.customizer?.state.VC1_C1_customizer).toBe('');
    open();
    expect(find('[data-id]')).toHaveLength(0);
    expect(vq.env.customizer?.state.VC1_C1_customizer).toEqual({ isStateSaved: false });
  });

  // The second opening has to stop early while the panel is shown. If it opened the window again,
  // one close would leave the page inert or a back key handler behind.
  it.each<[string, (panel: ReturnType<typeof openPanel>) => void]>([
    ['Close', ({ click }) => click('[data-item-id="customizer-close"]')],
    ['press of the back key', () => expect(offerBackKey()).toBe(true)],
  ])('gives the page back with one %s, however often it was opened', (_, close) => {
    const panel = openPanel();
    panel.open();
    close(panel);
    expect(document.querySelector('[inert], .modal-backdrop')).toBeNull();
    // The back key is no longer taken, so it is free for the page again.
    expect(offerBackKey()).toBe(false);
  });

  // A modal dialog makes the rest of the page inert, so a panel that is merely appended to the
  // body could get neither focus nor keys.
  it('is in use above a modal dialog, also by keys, and gives that back', async () => {
    const dialog = document.body.appendChild(document.createElement('dialog'));
    onTestFinished(() => dialog.remove());
    dialog.innerHTML = '<button>Customise</button>';
    dialog.showModal();
    const { chart, find, open } = openPanel();
    find('#AMT')[0]?.focus();
    await userEvent.keyboard('{Enter}');
    expect(find('[data-id]')).toHaveLength(1);
    await userEvent.keyboard('{Escape}');
    // Escape closes only the panel. The dialog stays open and its button has the focus again.
    expect(document.activeElement).toBe(dialog.firstChild);
    open();
    chart.end();
    // Ending the chart while the panel is open must leave just the dialog that the test made.
    expect([...document.querySelectorAll('dialog')]).toEqual([dialog]);
    expect(document.querySelector('[inert]')).toBeNull();
  });

  // Both panels contain columns with the same ids. Taking AMT and QTY in the second must not
  // change the pin, the hint or the draggable marks of the first.
  it("leaves another chart's panel alone", () => {
    const first = openPanel({ type: 'MSCOMBIDY2D' });
    first.click('#Tab-2');
    first.add('AMT');
    const second = openPanel({ widgetID: 'C2' });
    second.add('QTY');
    second.click('#Tab-2');
    second.add('AMT');
    expect(first.isShown('[data-item-id="pinToSwitch"]')).toBe(true);
    first.click('#Tab-1');
    expect(first.isShown('#tab1MsgBox')).toBe(true);
    expect(first.find('#QTY').attr('draggable')).toBe('true');
  });

  it('builds its rows with a handler that replaces its own', () => {
    const id = 'createFiltercomponents_Tab-1-Container';
    // The registry is shared by all tests, so the panel's own handler is put back afterwards.
    const own = VGH.getHandler(id);
    onTestFinished(() => VGH.registerHandler(id, own));
    VGH.registerHandler(id, () => document.createElement('hr'));
    const { add, find } = openPanel();
    add('AMT');
    // The handler returns only the row. The line break after it comes from the panel.
    expect(find('hr + br')).toHaveLength(1);
  });
});

describe('Apply', () => {
  // The first answer is empty: it is logged, nothing is kept and the panel stays open. The second
  // is good, so the sort order is kept and the panel closes.
  it('keeps the settings only with a good answer, and without the rows that are gone', () => {
    const { add, apply, click, open, remove, requests, chart, isShown } = openPanel();
    const logged = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
    const sorts = () => customizedLists('VC1_C1')._sortInfo.map((one) => one.field + one.direction);
    add('AMT', 'CITY');
    // Rows start ascending, and this switch turns CITY to descending.
    click('[for="VC1_C1-CITY-myonoffswitch"]');
    apply();
    requests[0]?.success?.({ response: {} });
    expect(logged).toHaveBeenCalledWith('Reply from server had nothing in it!');
    expect([sorts(), isShown('#AMT')]).toEqual([[], true]);
    apply();
    requests[1]?.success?.(goodAnswer);
    expect([sorts(), isShown('#AMT')]).toEqual([['AMTASC', 'CITYDESC'], false]);
    expect(chart.showData).toHaveBeenCalledOnce();
    open();
    remove('AMT');
    // Removing a row alone doesn't touch the kept settings. AMT leaves them when the next good
    // answer arrives.
    expect(sorts()).toHaveLength(2);
    apply();
    requests[2]?.success?.(goodAnswer);
    expect(vq.env.customizer?.state.VC1_C1_customizer).toEqual({
      CITY: { ID: 'CITY', SO: 'DESC' },
      isStateSaved: true,
    });
  });

  // The second Apply makes the first request outdated, so its answer is dropped although it is
  // good. Ending the chart then destroys the panel, which also invalidates the second request and
  // clears the state.
  it('drops the answer to an older request, and one that comes after the chart has ended', () => {
    const { apply, requests, chart } = openPanel();
    apply();
    apply();
    requests[0]?.success?.(goodAnswer);
    chart.end();
    requests[1]?.success?.(goodAnswer);
    expect(chart.showData).not.toHaveBeenCalled();
    expect(vq.env.customizer?.state.VC1_C1_customizer).toBe('');
  });
});

describe('the filter tab', () => {
  it('takes a column by a double-click or with the mouse, but not by a click', async () => {
    const { find, valuesOf } = openPanel();
    const [city, amount, quantity] = ['#CITY', '#AMT', '#QTY'].map((id) => find(id)[0] as Element);
    await userEvent.click(city as Element);
    await userEvent.dblClick(amount as Element);
    await userEvent.dragAndDrop(quantity as Element, find('[role=tabpanel]')[0] as Element, {
      steps: 10,
    });
    expect(valuesOf('[data-id]', 'id')).toEqual([
      'VC1_C1-AMT-filterRowCont',
      'VC1_C1-QTY-filterRowCont',
    ]);
    // The list runs in reverse, QTY, AMT, CITY. The two columns that have a row can't be dragged
    // again, and CITY, which was only clicked, still can.
    expect(valuesOf('.chartCustomizeTool-columnList', 'draggable')).toEqual([false, false, true]);
  });

  // The hint returns only when the last row has gone, and each row takes its line break with it.
  it('shows its hint while it has no row, and takes a removed column again', () => {
    const { add, remove, find, isShown } = openPanel();
    add('AMT', 'CITY');
    remove('AMT');
    expect([isShown('#tab1MsgBox'), find('#AMT').attr('draggable')]).toEqual([false, 'true']);
    remove('CITY');
    expect([isShown('#tab1MsgBox'), find('br').length]).toEqual([true, 0]);
    add('AMT');
    expect(isShown('#VC1_C1-AMT-filterRowCont')).toBe(true);
  });

  it('removes one row with a double tap, though the next one moves up under the finger', () => {
    const { add, remove, find, valuesOf } = openPanel();
    add('AMT', 'CITY');
    remove('AMT');
    // A detail of 2 marks the second click of a double tap. It lands on the row of CITY, which has
    // moved to where AMT was, and must not remove it.
    const secondTap = new MouseEvent('click', { bubbles: true, detail: 2 });
    find('[data="CITY"]')[0]?.dispatchEvent(secondTap);
    expect(valuesOf('[data-id]', 'id')).toEqual(['VC1_C1-CITY-filterRowCont']);
  });

  it('gives each operator its value boxes', () => {
    const { add, choose, find, valuesOf } = openPanel();
    const boxesOf = (operator: string) => {
      choose('select', operator);
      return valuesOf('[type=text]', 'placeholder');
    };
    add('AMT');
    // The first '-1' finds a new row without boxes. The last one follows '=' and leaves its single
    // box in place, so the result depends on the order of this list.
    expect(['-1', 'BTW', '=', '-1'].map(boxesOf)).toEqual([
      [],
      ['From', 'To'],
      ['Value'],
      ['Value'],
    ]);
    find('[type=text]').val('5');
    choose('select', '<');
    // A change of operator makes new boxes, so the typed 5 is gone.
    expect(valuesOf('[type=text]', 'value')).toEqual(['']);
  });
});

describe('the axis tab', () => {
  const [axes, types, pins] = ['axisOptions', 'chartOptions', 'pinToSwitch'].map(
    (itemId) => `[data-item-id="${itemId}"]`,
  ) as [string, string, string];

  // The row is made for MSLINE and the type changes while the panel is closed. Opening it again
  // must show or hide the series type and the pin to suit the new type.
  it.each([
    ['COLUMN2D', false, false],
    ['MSCOLUMN2D', true, false],
    ['MSCOMBIDY2D', true, true],
  ])('follows a switch to the type %s', (chartType, hasTypes, hasPins) => {
    const { add, click, chart, open, isShown } = openPanel({ type: 'MSLINE' });
    click('#Tab-2');
    add('AMT');
    click('[data-item-id="customizer-close"]');
    chart.config.chartType = chartType;
    open();
    expect([isShown(types), isShown(pins)]).toEqual([hasTypes, hasPins]);
  });

  // Opening again with the same type keeps 'area'. After the switch to MSLINE the choice is
  // replaced by that chart's own type, 'line'.
  it('keeps a chosen series type until the chart is switched', () => {
    const { add, click, choose, chart, open, valuesOf } = openPanel({ type: 'MSCOLUMN2D' });
    const typesAfterOpening = () => {
      click('[data-item-id="customizer-close"]');
      open();
      return valuesOf(types, 'value');
    };
    click('#Tab-2');
    add('AMT');
    choose(types, 'area');
    expect(typesAfterOpening()).toEqual(['area']);
    chart.config.chartType = 'MSLINE';
    expect(typesAfterOpening()).toEqual(['line']);
  });

  // CITY is the chart's X column, so its row starts as X. Choosing X for AMT turns CITY into Y,
  // and the series type and pin move to CITY with that.
  it('has one X row, which has neither a series type nor a pin', () => {
    const { add, click, choose, panel, valuesOf, find } = openPanel({ type: 'MSCOMBIDY2D' });
    click('#Tab-2');
    add('CITY', 'AMT');
    expect(valuesOf(axes, 'value')).toEqual(['X', 'Y']);
    choose('#VC1_C1-AMT-axisOptions', 'X');
    expect(valuesOf(axes, 'value')).toEqual(['Y', 'X']);
    expect(valuesOf(types, 'disabled')).toEqual([false, true]);
    expect(valuesOf(`${pins}:visible`, 'id')).toEqual(['VC1_C1-CITY-pinToSwitch']);
    expect(panel.config.xAxis).toEqual(['AMT']);
    // The last click is on the hidden pin of the X row, so only the second option of CITY ends up
    // marked.
    for (const option of ['CITYopt1', 'CITYopt2', 'AMTopt2']) click(`#VC1_C1-${option}`);
    expect(valuesOf('.optionClicked', 'id')).toEqual(['VC1_C1-CITYopt2']);
    expect(find(pins)[0]?.getAttribute('selected')).toBe('Sy');
  });

  // The X chosen by the user comes before the chart's own: CITY is added later and becomes a Y
  // row. After the answer, QTY is the chart's X column.
  it('keeps the first X row when the X column is added, and draws with it', () => {
    const { add, click, choose, apply, requests, chart, valuesOf } = openPanel({ type: 'MSLINE' });
    click('#Tab-2');
    add('QTY');
    choose(axes, 'X');
    add('CITY');
    expect(valuesOf(axes, 'value')).toEqual(['X', 'Y']);
    choose('#VC1_C1-CITY-chartOptions', 'area');
    apply();
    requests[0]?.success?.(goodAnswer);
    expect(chart.config.xColumnId).toBe('QTY');
    expect(chart.showData).toHaveBeenCalledWith({
      ALL_RECORDS: [],
      ADDITIONAL_DATA: { chartProperties: { primaryChartType: 'area' } },
    });
  });

  // Each tab keeps its own list of taken columns. AMT can still be dragged in the axis tab, and
  // removing it there leaves the filter row alone.
  it("keeps its rows apart from the filter tab's", () => {
    const { add, click, remove, find } = openPanel();
    add('AMT');
    click('#Tab-2');
    expect(find('#AMT').attr('draggable')).toBe('true');
    add('AMT');
    remove('AMT');
    click('#Tab-1');
    expect([find('[role=group]').length, find('#AMT').attr('draggable')]).toEqual([1, 'false']);
  });
});

it('the pivot takes each column once, by dropping only', async () => {
  const { add, click, drag, choose, remove, apply, requests, find, isShown } = openPanel();
  click('#Tab-3');
  // Neither a double-click nor a drop on a tab button adds a column here.
  add('AMT');
  await drag('AMT', '#Tab-1');
  expect(find('[data-id], br')).toHaveLength(0);
  await drag('CITY', '.tab3-hColumnsCont');
  await drag('QTY', '.tab3-hColumnsCont');
  // QTY is already among the columns, so this drop is ignored and the hint of the rows stays.
  await drag('QTY', '.tab3-xRowCont');
  expect(isShown('#tab3XrowMsgBox')).toBe(true);
  await drag('AMT', '.tab3-dataColumnCont');
  choose('#VC1_C1-AMT-aggr-options', 'max');
  remove('QTY');
  // CITY is still there, so removing QTY doesn't bring the hint back. QTY is now free for the
  // rows.
  expect(isShown('#tab3hrowMsgBox')).toBe(false);
  await drag('QTY', '.tab3-xRowCont');
  apply();
  // No axis was mapped, so the label is the chart's own X column, CITY.
  expect(JSON.parse(String(requests[0]?.params?.ADDL_FILTERS))._pivot).toEqual({
    rows: ['QTY'],
    columns: ['CITY'],
    data: [{ field: 'AMT', aggr: 'max' }],
    label: 'CITY',
  });
  remove('QTY');
  expect(isShown('#tab3XrowMsgBox')).toBe(true);
});
