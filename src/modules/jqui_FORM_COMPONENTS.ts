import '#web/forms/binding';
import '#web/fields/fieldTable';
import '#web/forms/container';
import '#web/forms/formWrapper';
import '#web/forms/validationTypes';
import '#web/forms/widgetInForm';
