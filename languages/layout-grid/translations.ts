// Written by `npm run keys`.
import type { Domain } from '../lookup';
import ar from './ar.json';
import ca from './ca.json';
import de from './de.json';
import es from './es.json';
import fr from './fr.json';
import gl from './gl.json';
import he from './he.json';
import id from './id.json';
import it from './it.json';
import ja from './ja.json';
import ko from './ko.json';
import nb from './nb.json';
import nl from './nl.json';
import nlBe from './nl-be.json';
import ptBr from './pt-br.json';
import ru from './ru.json';
import sv from './sv.json';
import tr from './tr.json';
import uk from './uk.json';
import zhCn from './zh-cn.json';
import zhTw from './zh-tw.json';
import keys from './keys.json';

export const domain: Domain = {
	keys: () => keys,
	translations: {
		ar: () => ar,
		ca: () => ca,
		de: () => de,
		es: () => es,
		fr: () => fr,
		gl: () => gl,
		he: () => he,
		id: () => id,
		it: () => it,
		ja: () => ja,
		ko: () => ko,
		nb: () => nb,
		nl: () => nl,
		'nl-be': () => nlBe,
		'pt-br': () => ptBr,
		ru: () => ru,
		sv: () => sv,
		tr: () => tr,
		uk: () => uk,
		'zh-cn': () => zhCn,
		'zh-tw': () => zhTw,
	},
};
