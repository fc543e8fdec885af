import { capabilityNames, type Choices } from '../choices';
import { languages } from './languages';

/** The settings by their names in the page's address. Each has a label, and its values with their labels. */
const settings = {
	post: [
		'Post',
		{
			'': 'Last visit’s post',
			welcome: 'Welcome',
			'every-block': 'Every block',
			damaged: 'Damaged and unknown',
			'right-to-left': 'Right to left',
			empty: 'Empty',
			long: 'Very long',
		},
	],
	theme: ['Site’s theme', { '': 'None', light: 'Light', dark: 'Dark' }],
	device: ['Device', { '': 'Phone', tablet: 'Tablet' }],
	turned: ['Screen', { '': 'Upright', yes: 'Turned' }],
	platform: ['System', { '': 'Android', ios: 'iOS' }],
	keyboard: ['Keyboard', { '': 'On the screen', own: 'Only your own' }],
	scheme: ['Colours', { '': 'As the browser', light: 'Light', dark: 'Dark' }],
	textSize: ['Text size', { '0.85': 'Small', '': 'Usual', '1.3': 'Large', '1.6': 'Very large' }],
	locale: ['Language', { '': 'As the post', en: 'English', ...languages }],
	dir: ['Direction', { '': 'As the language', ltr: 'Left to right', rtl: 'Right to left' }],
	uploads: [
		'Uploads',
		{
			'': 'Counted',
			texts: 'Named by texts',
			anew: 'Counted anew for each post',
			late: 'Told of late',
			refused: 'Refused',
		},
	],
} as const;

interface SettingsProps {
	choices: Choices;
	choose: (name: string, value: string) => void;
	openAgain: () => void;
}

/** Controls for the properties of the phone and the capabilities of its host. */
export function Settings({ choices, choose, openAgain }: SettingsProps) {
	const granted = capabilityNames.filter((name) => choices.capabilities[name]);
	return (
		<section className="settings">
			{Object.entries(settings).map(([name, [title, values]]) => (
				<label key={name}>
					{title}
					<select
						value={new URLSearchParams(location.search).get(name) ?? ''}
						onChange={({ target }) => choose(name, target.value)}
					>
						{Object.entries(values).map(([value, label]) => (
							<option key={value} value={value}>
								{label}
							</option>
						))}
					</select>
				</label>
			))}
			<details>
				<summary>
					{granted.length} of {capabilityNames.length} features granted
				</summary>
				{capabilityNames.map((name) => (
					<label key={name} className="check">
						<input
							type="checkbox"
							checked={choices.capabilities[name] ?? false}
							onChange={({ target }) =>
								choose(
									'capabilities',
									capabilityNames
										.filter((other) => (other === name ? target.checked : granted.includes(other)))
										.join() || 'none',
								)
							}
						/>
						{name}
					</label>
				))}
				<p>Which blocks a host grants is settled when the editor opens.</p>
				<button type="button" onClick={openAgain}>
					Open it again
				</button>
			</details>
		</section>
	);
}
