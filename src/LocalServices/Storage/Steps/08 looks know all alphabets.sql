-- What names are to the eye is said by the program (look_of), in which all letters have a small form.
DROP INDEX players_by_look;
ALTER TABLE players DROP COLUMN look;
ALTER TABLE players ADD COLUMN look TEXT;
UPDATE players SET look = look_of(name);
CREATE INDEX players_by_look ON players(look);
CREATE TRIGGER players_begin AFTER INSERT ON players BEGIN UPDATE players SET look = look_of(name) WHERE id = NEW.id; END;
CREATE TRIGGER players_change_names AFTER UPDATE OF name ON players BEGIN UPDATE players SET look = look_of(name) WHERE id = NEW.id; END;
DROP INDEX accounts_by_look;
ALTER TABLE accounts DROP COLUMN look;
ALTER TABLE accounts ADD COLUMN look TEXT;
UPDATE accounts SET look = look_of(username);
CREATE INDEX accounts_by_look ON accounts(look);
CREATE TRIGGER accounts_begin AFTER INSERT ON accounts BEGIN UPDATE accounts SET look = look_of(username) WHERE id = NEW.id; END;
