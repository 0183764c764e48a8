import '#phone/heads/tab/tab';
