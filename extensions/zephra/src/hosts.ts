/** The host names of the plug-in's services. Some are written to saved posts: see docs/service-hosts.md. */
export const HOSTS = {
	/** The servers of the image CDN, in the order of their numbers. */
	imageServers: ['i0.prismo.example', 'i1.prismo.example', 'i2.prismo.example'],
	/** Each hosted site has a file host of its own under this domain. */
	hostedFiles: 'files.veltranet.example',
	map: 'maps.example',
	statPixel: 'pixel.veltranet.example',
	reelix: {
		publicPlayer: 'reelix.example',
		privatePlayer: 'video.veltranet.example',
		shortLinks: 'rlx.example',
		files: 'videos.files.veltranet.example',
	},
} as const;
