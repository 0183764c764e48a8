import '#web/shell/heads/stack';
