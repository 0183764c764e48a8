import '#workspace/multiApp/columnContainer';
