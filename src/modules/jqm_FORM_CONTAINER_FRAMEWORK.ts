import '#touch/forms/binding';
import '#kit/fields/container/formContainer';
