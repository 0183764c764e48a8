import '../second/list';
import '../second/viewport';
