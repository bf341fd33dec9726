UPDATE players SET look = look_of(name);
UPDATE accounts SET look = look_of(username);
UPDATE players SET former_look = look_of(former_look) WHERE former_look IS NOT NULL;
