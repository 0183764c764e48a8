import '../core/texts/resourceBundle';
