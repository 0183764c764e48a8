import '#kit/fields/upload/uploadPlugin';
import '#touch/forms/fieldTable';
