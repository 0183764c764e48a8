/*
 * Ties the web page's field classes to the shared field table and publishes the demonstration
 * component for scripts. All of it happens while the module loads, through two top-level calls.
 * The module exports nothing, so other code imports it for this effect alone.
 */
import { publish } from '#core/registries/publish';
import { registerFieldClasses } from '#kit/fields/fieldTable';
import { WebLazyPanel } from '../forms/lazyPanel';
import { StaticAmountField } from './amount/staticAmountField';
import { DateField } from './date/dateField';
import { StaticDate } from './date/staticDate';
import { WUXFormComponents } from './demo/formComponents';
import { LabelItem } from './label/labelItem';
import { Hyperlink } from './link/hyperlink';
import { Logo } from './logo/logo';
import { Password } from './password/password';
import { RadioGroup } from './radioGroup/radioGroup';
import { SpinnerField } from './spinner/spinnerField';
import { StaticTextArea } from './static/staticTextArea';
import { TextField } from './text/textField';
import { TextArea } from './textArea/textArea';

// Each row holds a name, a class and a list of dashed names. The list may have several entries:
// `wux-textfield` and `wux-colorfield` both stand for `TextField`, so a change to that class
// reaches both.
registerFieldClasses([
  ['LazzyFormPanel', WebLazyPanel, ['wux-lazzyformpanel']],
  ['wuxTextField', TextField, ['wux-textfield', 'wux-colorfield']],
  ['wuxTextArea', TextArea, ['wux-textarea']],
  ['wuxStaticTextArea', StaticTextArea, ['wux-statictextarea']],
  ['wuxPassword', Password, ['wux-passwordfield']],
  ['wuxDateField', DateField, ['wux-datefield']],
  ['wuxStaticDateField', StaticDate, ['wux-staticdatefield']],
  ['wuxRadioGroup', RadioGroup, ['wux-radiogroup']],
  ['wuxSpinnerField', SpinnerField, ['wux-spinnerfield']],
  ['StaticAmountField', StaticAmountField, ['wux-staticamountfield']],
  ['wuxHyperlink', Hyperlink, ['wux-hyperlink']],
  ['wuxLogo', Logo, ['wux-logo']],
  ['wuxLabel', LabelItem, ['wux-label']],
]);

publish('vq.lib.form.WUXFormComponents', WUXFormComponents);
