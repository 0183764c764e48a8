import '../second/viewport';
