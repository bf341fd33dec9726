-- A capital I, a small l and a 1 are one to the eye, and so are O and 0. Capitals and small letters are compared apart from this.
ALTER TABLE players ADD COLUMN look TEXT GENERATED ALWAYS AS (lower(replace(replace(replace(name, 'I', 'l'), '1', 'l'), '0', 'o'))) VIRTUAL;
CREATE INDEX players_by_look ON players(look);
ALTER TABLE accounts ADD COLUMN look TEXT GENERATED ALWAYS AS (lower(replace(replace(replace(username, 'I', 'l'), '1', 'l'), '0', 'o'))) VIRTUAL;
CREATE INDEX accounts_by_look ON accounts(look);
