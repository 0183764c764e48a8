import '#core/values/prototypes';
