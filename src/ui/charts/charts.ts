/*
 * Registers the chart types, components and renderer with ECharts' modular core, which draws
 * nothing that isn't registered, and passes on `init`.
 */
import { BarChart, LineChart, PieChart } from 'echarts/charts'
import { DataZoomInsideComponent, GridComponent, TooltipComponent } from 'echarts/components'
import { init, use } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'

use([BarChart, LineChart, PieChart, DataZoomInsideComponent, GridComponent, TooltipComponent, CanvasRenderer])

export { init }
