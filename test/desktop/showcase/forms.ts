/*
 * Builds the showcase's forms as item configs, from which the toolkit makes the components. They
 * come from functions, so each opening of the showcase starts from a new config. deliveryDate
 * serves both the order form and the window in the actions. One dropdown in the delivery note
 * imitates remote loading through a store of its own, which pages through the buyers without any
 * request.
 */
import type { Item } from '#desktop/toolkit/base/container';
import { type LoadOptions, Store } from '#desktop/toolkit/data/store';
import type { DropDown } from '#desktop/toolkit/fields/dropDown';
import type { TextField } from '#desktop/toolkit/fields/textField';
import { buyers } from './contracts';

/**
 * Months count from 0, so day(10) is 10 February 2026, at midnight local time.
 */
const day = (date: number) => new Date(2026, 1, date);

/** A day of February, with Sundays off and a holiday. */
export const deliveryDate = (): Item => ({
  xtype: 'datefield',
  name: 'DELIVERY',
  fieldLabel: 'Delivery',
  format: 'd/m/Y',
  value: day(10),
  maxValue: day(25),
  disabledDays: [0],
  markNationalHolidays: true,
  holidayList: [{ date: day(17), text: 'Fair day' }],
  parsedHolidayDates: [[day(17).getTime()], ['Fair day']],
});

/**
 * The value is the label in capitals: 'Road' gets the inputValue 'ROAD'. A group's preset value
 * has to be written in that form.
 */
const choices = (...labels: string[]) =>
  labels.map((boxLabel) => ({ boxLabel, inputValue: boxLabel.toUpperCase() }));

/**
 * Values are preset in the form each field takes: the buyer by key, the way of sending by the
 * capitals that choices makes, and both slider positions in one text, '20,80'.
 */
export const orderForm = (): Item => ({
  xtype: 'formpanel',
  title: 'Order',
  itemId: 'ORDER',
  autoScroll: 'y',
  labelWidth: 120,
  items: [
    {
      xtype: 'textfield',
      name: 'GOODS',
      fieldLabel: 'Goods',
      value: 'Office chairs',
      allowBlank: false,
      marker: 'required',
    },
    { xtype: 'textfield', name: 'REMARK', fieldLabel: 'Remark', emptyText: 'For the driver' },
    { xtype: 'dropdown', name: 'BUYER', fieldLabel: 'Buyer', store: buyers, value: 'NASHIK' },
    deliveryDate(),
    {
      xtype: 'checkgroup',
      name: 'DAYS',
      fieldLabel: 'Open on',
      items: choices('Monday', 'Tuesday', 'Wednesday'),
    },
    {
      xtype: 'radiogroup',
      name: 'MODE',
      fieldLabel: 'Sent by',
      value: 'ROAD',
      items: choices('Road', 'Rail', 'Air'),
    },
    {
      xtype: 'multi-sliderfield',
      name: 'SHARE',
      fieldLabel: 'Shares in %',
      value: '20,80',
      width: 300,
    },
    {
      xtype: 'htmleditor',
      name: 'TERMS',
      fieldLabel: 'Terms',
      height: 160,
      value: '<p>Goods are <b>unpacked</b> by the seller.</p>',
    },
  ],
  buttons: [
    { text: 'Save', cls: 'portal_pos_btn' },
    { text: 'Cancel', cls: 'portal_neg_btn' },
  ],
});

/**
 * The item selector starts with all buyers in its first list and none in the second. The
 * favourites are preset as keys joined by a comma, so 'ASHA,RTO' selects two of the five buyers.
 */
export const buyerLists = (): Item => ({
  xtype: 'formpanel',
  title: 'Buyers',
  itemId: 'BUYERS',
  autoScroll: 'y',
  labelAlign: 'top',
  items: [
    {
      xtype: 'itemselector',
      name: 'INVITED',
      fieldLabel: 'Invited to the next offer',
      multiselects: [{ store: buyers }, { store: [] }],
    },
    {
      xtype: 'multiselect',
      name: 'FAVOURITES',
      fieldLabel: 'Favourites, in order',
      store: buyers,
      value: 'ASHA,RTO',
      ddReorder: true,
    },
  ],
});

/** Answers like a server that sends a few rows at a time. */
class BuyerPages extends Store {
  /**
   * Takes the place of a request: the rows are filtered and cut from the constant list, and the
   * callback has already run when load returns.
   */
  override load({ params = {}, ...options }: LoadOptions = {}): boolean {
    const { query, start } = params as { query: string; start: number };
    // Key and name are searched as one text in lower case, so 'nashik' finds only the Civil
    // Hospital, while an empty query finds all five.
    const found = buyers.filter((buyer) => buyer.join().toLowerCase().includes(query));
    // Counts all matches, not just those of the page, so that the number of pages can be worked
    // out. Five matches make two pages: start 0 gives three rows and start 3 the other two.
    this.totalLength = found.length;
    this.loadData(found.slice(start, start + 3));
    // The callback gets the loaded rows, the options without their params, and true for success.
    options.callback?.call(options.scope, this.rows, options, true);
    return true;
  }
}

/**
 * The page size has to equal the three rows that BuyerPages gives at a time. The store is made for
 * this field alone, so the listener destroys it together with the dropdown.
 */
const receiver = (): Item => ({
  xtype: 'dropdown',
  fieldLabel: 'Received by',
  store: new BuyerPages({ fields: ['key', 'value'], data: buyers }),
  value: 'NASHIK',
  mode: 'remote',
  pageSize: 3,
  resizable: true,
  listeners: { destroy: ({ store }: DropDown) => store.destroy() },
});

/**
 * Items with colspan 2 take a whole row in the two-column layout of deliveryNote. The driver's
 * error is set after rendering, when the field has elements to show it at. The two dates share one
 * row of the form through the composite, each with the same flex.
 */
const deliveryItems = (): Item[] => [
  { xtype: 'textfield', fieldLabel: 'Carrier', value: 'Asha Traders', marker: 'required' },
  { xtype: 'spinner', fieldLabel: 'Parcels', value: 12, minValue: 1, takesDecimals: false },
  { xtype: 'numberfield', fieldLabel: 'Weight in kg', value: 431.5 },
  { xtype: 'display', fieldLabel: 'Order', value: '4720\nOffice chairs' },
  { xtype: 'hidden', name: 'ORDER_ID', value: '4720', colspan: 2 },
  {
    xtype: 'composite',
    fieldLabel: 'Between',
    colspan: 2,
    defaults: { messagePlace: 'side' },
    items: [
      { xtype: 'datefield', fieldLabel: 'First day', format: 'd/m/Y', value: day(10), flex: 1 },
      { xtype: 'datefield', fieldLabel: 'Last day', format: 'd/m/Y', value: day(12), flex: 1 },
    ],
  },
  {
    xtype: 'textfield',
    fieldLabel: 'Driver',
    listeners: { afterrender: (field: TextField) => field.markInvalid('Driver is required.') },
  },
  receiver(),
  {
    xtype: 'textarea',
    fieldLabel: 'Remarks',
    colspan: 2,
    grow: true,
    itemCls: 'wux-labelalign-top',
    value: 'Use the gate in the side street.\nThe lift is out of order.',
  },
  { xtype: 'button', text: 'Call the driver' },
];

/** Two columns, with labels beside the fields and messages at icons. */
export const deliveryNote = (): Item => ({
  xtype: 'formpanel',
  title: 'Delivery note',
  itemId: 'DELIVERY_NOTE',
  autoScroll: 'y',
  layout: 'tableform',
  layoutConfig: { columns: 2 },
  defaults: { messagePlace: 'side' },
  items: deliveryItems(),
});
