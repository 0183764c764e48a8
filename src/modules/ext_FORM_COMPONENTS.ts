import '#desktop/fields/date/dateField';
import '#desktop/fields/text/textField';
import '#desktop/forms/lazyPanel/lazyPanel';
import '#desktop/forms/panel/formPanel';
import '#desktop/forms/wrapper/formWrapper';
