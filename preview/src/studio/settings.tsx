import { capabilityNames, type Choices } from '../choices';

const options = {
	post: { '': 'Last visit’s post', welcome: 'Welcome', empty: 'Empty', long: 'Very long' },
	device: { '': 'Phone', tablet: 'Tablet' },
	platform: { '': 'Android', ios: 'iOS' },
	scheme: { '': 'As the browser', light: 'Light', dark: 'Dark' },
	dir: { '': 'As the language', ltr: 'Left to right', rtl: 'Right to left' },
	textSize: { '0.85': 'Small', '': 'Usual', '1.3': 'Large', '1.6': 'Very large' },
} as const;

const labels: Record<keyof typeof options, string> = {
	post: 'Post',
	device: 'Device',
	platform: 'System',
	scheme: 'Colours',
	dir: 'Direction',
	textSize: 'Text size',
};

interface SettingsProps {
	choices: Choices;
	choose: (name: string, value: string) => void;
}

/** What the phone is and what its host grants. */
export function Settings({ choices, choose }: SettingsProps) {
	const granted = capabilityNames.filter((name) => choices.capabilities[name]);
	return (
		<section className="settings">
			{Object.entries(options).map(([name, values]) => (
				<label key={name}>
					{labels[name as keyof typeof options]}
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
			<label>
				Language
				<input
					defaultValue={choices.locale}
					spellCheck={false}
					onBlur={({ target }) => target.value !== choices.locale && choose('locale', target.value)}
					onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.blur()}
				/>
			</label>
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
			</details>
		</section>
	);
}
