import '../core/values/prototypes';
