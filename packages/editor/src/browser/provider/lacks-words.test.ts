import { expect, test } from 'vitest';
import { lacksWords } from './lacks-words';

const picture = (name: string) => `<img src="https://quay.test/${name}.jpg" alt=""/>`;
const day = (number: number) =>
	`<p>On day ${number} the gulls were awake before us. We rowed out.</p>`;
const days = Array.from({ length: 100 }, (_, index) => day(index)).join('\n');

test.each<[string, former: string, text: string, lacks: boolean]>([
	['more words', '<p>Ebb</p>', '<p>The ebb, and the flow</p>', false],
	['other blocks', '<!-- vt:a {"b":1} --><p>Ebb</p>', '<!-- vt:c --><h2>Ebb</h2>', false],
	['a new cell', '<td>Ebb</td><td>Flow</td>', '<td>Ebb</td><td>Slack</td><td>Flow</td>', false],
	[
		'corrected words',
		days,
		days.replace('On day 7', 'In the week').replace('rowed', 'sailed'),
		false,
	],
	['a corrected title', 'Hollidays', 'Holidays', false],
	['letters in the right order', 'Tdies at teh maket', 'Tides at the market', false],
	['a short word corrected', 'Tdies', 'Tides', false],
	[
		'a corrected German word',
		'Die Donaudampfschifffahrtsgeselschaft',
		'Die Donaudampfschifffahrtsgesellschaft',
		false,
	],
	[
		'a corrected Chinese word',
		'我们昨天坐船去北景看望住在河边的老朋友他们很高兴',
		'我们昨天坐船去北京看望住在河边的老朋友他们很高兴',
		false,
	],
	['a smaller picture', picture('gull-1024x683'), picture('gull-300x200'), false],
	['another title', 'Tides', 'Noon', true],
	['a missing sentence', '<p>Ebb. The gulls were awake before us.</p>', '<p>Ebb.</p>', true],
	[
		'a missing sentence whose words are elsewhere',
		days,
		days.replace(' We rowed out.</p>\n<p>On day 8 the gulls were awake before us.', ''),
		true,
	],
	['a missing picture', picture('gull') + picture('tern'), picture('tern'), true],
])(
	'finds out whether a text with %s lacks words of the former one',
	(_what, former, text, lacks) => {
		expect(lacksWords(text, former)).toBe(lacks);
	},
);
