import '#core/texts/resourceBundle';
