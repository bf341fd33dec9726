-- They still know him by it. Who has never fought has hardly any friends, and could keep thousands of names from others.
ALTER TABLE players ADD COLUMN former_look TEXT;
CREATE INDEX players_by_former_look ON players(former_look) WHERE former_look IS NOT NULL;
CREATE TRIGGER players_keep_former_names AFTER UPDATE OF name ON players WHEN OLD.battles > 0 AND OLD.name <> '' AND NEW.name NOT IN ('', OLD.name)
BEGIN UPDATE players SET former_look = OLD.look WHERE id = NEW.id; END;

-- Some digits look like letters.
UPDATE players SET look = look_of(name);
UPDATE accounts SET look = look_of(username);
