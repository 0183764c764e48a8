import '#web/forms/binding';
import '#web/fields/fieldTable';
