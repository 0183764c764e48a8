/*
 * Puts the browser's container in the phone's place, after `memoryStorage` has replaced any
 * refused storage.
 */
import './memoryStorage';
import { standInForPhone } from '../container';
import { browserContainer } from './browserContainer';

standInForPhone(browserContainer);
