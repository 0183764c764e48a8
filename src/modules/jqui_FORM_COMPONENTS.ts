import '#web/forms/binding';
import '#web/fields/fieldTable';
import '#kit/fields/container/formContainer';
import '#web/forms/formWrapper';
import '#web/forms/validationTypes';
import '#web/forms/widgetInForm';
