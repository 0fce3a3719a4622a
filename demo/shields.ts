/** The picture in the middle of the home tab's gauge: calm, to watch, or serious. */
export function drawShield([light, strong, soft]: string[], serious: boolean) {
  // The exclamation mark is a bar from 104 down to 168 and a dot at 197: a line of almost no
  // length, which the round caps turn into a circle 20 wide. The tick runs from 108,146 over
  // 136,174 to 188,120.
  const sign = serious
    ? '<path d="M150 104v64" stroke-width="18"/><path d="M150 197v.1" stroke-width="20"/>'
    : '<path d="M108 146l28 28 52-54" stroke-width="20"/>'
  // Parts are painted in order, so the shadow has to come before the shield and the sign last. The
  // half shield in faint white lightens the right side.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 300" fill="none" stroke-linecap="round" stroke-linejoin="round">
<defs>
<linearGradient id="body" x2="0" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${strong}"/></linearGradient>
<radialGradient id="shadow"><stop stop-color="${strong}" stop-opacity=".4"/><stop offset="1" stop-color="${strong}" stop-opacity="0"/></radialGradient>
</defs>
<g stroke="${soft}" stroke-width="4"><path d="M33 80q-34 62-9 126M276 100q20 56-8 110"/></g>
<g fill="${soft}"><circle cx="29" cy="67" r="9"/><circle cx="278" cy="88" r="6"/><circle cx="266" cy="222" r="10"/></g>
<ellipse cx="150" cy="280" rx="95" ry="17" fill="url(#shadow)"/>
<path d="M150 27c28 22 58 31 92 32v82c0 62-38 101-92 125-54-24-92-63-92-125V59c34-1 64-10 92-32z" fill="url(#body)"/>
<path d="M150 27c28 22 58 31 92 32v82c0 62-38 101-92 125z" fill="#fff" opacity=".12"/>
<path d="M150 45c24 17 48 25 76 27v69c0 52-31 85-76 107-45-22-76-55-76-107V72c28-2 52-10 76-27z" stroke="#fff" stroke-width="4" opacity=".45"/>
<g stroke="#fff">${sign}</g>
</svg>`
}
