import { $ } from '#kit/document/jquery';

/** Creates an entry of a menu in the header of a widget. */
export const menuEntry = (text: string): JQuery =>
  $('<li>').append($('<a href="#" role="button">').text(text));
