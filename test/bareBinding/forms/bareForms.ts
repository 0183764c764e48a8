/** The smallest binding that forms can run on. It is never shipped. */
import '#modules/FORM_FRAMEWORK';
import './container';
import './panel';
import './windows';
import './wrapper';
