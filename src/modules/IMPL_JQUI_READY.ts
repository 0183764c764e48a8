import '#web/shell/heads/contents';
