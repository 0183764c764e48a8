import '#phone/fields/text/textField';
import '#phone/forms/panel/formPanel';
import '#phone/forms/subForm/subForm';
import '#phone/forms/wrapper/formWrapper';
import '#phone/views/form/formView';
