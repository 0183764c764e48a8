import '../first/viewport';
