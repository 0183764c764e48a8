import '../workspace/multiApp/columnContainer';
