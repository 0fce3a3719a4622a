// The map library and its styles, fetched with the first map.
import 'leaflet/dist/leaflet.css'
export { DivIcon, LayerGroup, Map, Marker, TileLayer } from 'leaflet'
