import type { Item } from '#desktop/toolkit/base/container';
import { buyers } from './contracts';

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

const choices = (...labels: string[]) =>
  labels.map((boxLabel) => ({ boxLabel, inputValue: boxLabel.toUpperCase() }));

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
